/*
 * Wraps a string that the loader has read to its end, and lets go of it when freed.
 */
import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'

export class TextAsset extends Asset {
  text: string

  constructor(text: string) {
    super()
    this.text = text
  }

  protected override engFree(): void {
    this.text = ''
  }
}

registerLoader('text', { type: TextAsset, load: async ({ text }) => new TextAsset(await text()) })
