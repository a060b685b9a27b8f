import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

/** Names a font of the page. It has no file: the name stands in the index. */
export class TextFont extends Asset {
  readonly family: string

  constructor(family: string) {
    super()
    this.family = family
  }
}

registerLoader('font', {
  type: TextFont,
  fits: (extra) => 'family' in extra,
  load: async ({ extra }) => new TextFont(String(extra.family)),
})
