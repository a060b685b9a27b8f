import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { AudioPort, AudioVoice, ClockPort } from '#platform/ports'

/** Plays nothing and ends on the clock, after the known duration. */
export class SilentAudio implements AudioPort {
  readonly log: { clip: string; loop: boolean; volume: number }[] = []
  unlocked = true
  private readonly _waiting: (() => void)[] = []

  constructor(private readonly _clock: ClockPort) {}

  start(clip: AudioClip, offset: number, loop: boolean, volume: number, ended: () => void): AudioVoice {
    this.log.push({ clip: clip.name, loop, volume })
    const since = this._clock.now()
    const timer = loop ? null : this._clock.setTimer(ended, Math.max(0, clip.duration - offset) * 1000)
    return {
      setVolume() {},
      setChannels() {},
      position: () => offset + (this._clock.now() - since) / 1000,
      stop: () => {
        if (timer) this._clock.clearTimer(timer)
      },
    }
  }

  unload(): void {}

  onUnlock(fn: () => void): void {
    this._waiting.push(fn)
  }

  /** As with the first touch of a page that began silent. */
  unlock(): void {
    this.unlocked = true
    for (const fn of this._waiting.splice(0)) fn()
  }

  suspend(): void {}

  resume(): void {}
}
