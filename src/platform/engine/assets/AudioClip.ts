import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import { current } from '#platform/engine/current'

/** A sound, which the audio port decodes when it is first played. */
export class AudioClip extends Asset {
  /** `duration` in seconds. */
  constructor(
    readonly duration: number,
    private file: Uint8Array | null = null,
  ) {
    super()
  }

  /** The file for the first decoding, which takes its memory; null later, when it has to be read from `nativeUrl` again. */
  takeFile(): Uint8Array | null {
    const { file } = this
    this.file = null
    return file
  }

  protected override engFree(): void {
    this.file = null
    current.ports?.audio.unload(this)
  }
}

registerLoader('audio', {
  type: AudioClip,
  async load({ extra, bytes }) {
    return new AudioClip(Number(extra.duration) || 0, await bytes())
  },
})
