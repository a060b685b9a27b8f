import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import { current } from '#platform/engine/current'

/** A sound; the audio port fetches and decodes the file at `nativeUrl` when it is first played. */
export class AudioClip extends Asset {
  /** Seconds. */
  readonly duration: number

  constructor(duration: number) {
    super()
    this.duration = duration
  }

  protected override engFree(): void {
    current.ports?.audio.unload(this)
  }
}

registerLoader('audio', {
  type: AudioClip,
  async load({ extra, bytes }) {
    // Read only to have the file in the browser's cache when the sound is first played.
    await bytes()
    return new AudioClip(Number(extra.duration) || 0)
  },
})
