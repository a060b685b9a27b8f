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

registerLoader('text', TextAsset, async (source) => new TextAsset(await source.text()))
