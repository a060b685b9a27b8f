import { Asset } from '#platform/engine/assets/Asset'

/** Names a font of the page. */
export class TextFont extends Asset {
  readonly family: string

  constructor(family: string) {
    super()
    this.family = family
  }
}
