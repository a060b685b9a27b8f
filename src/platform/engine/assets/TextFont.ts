import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

/** A font of the page, by its family name. The name comes from the index, so there is no file to load. */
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
