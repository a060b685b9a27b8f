import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { AudioPort, AudioVoice, ClockPort } from '#platform/ports'

interface Heard {
  clip: string
  loop: boolean
  volume: number
}

/** Plays nothing and ends on the clock, after the known duration. */
export class SilentAudio implements AudioPort {
  /** Every sound as it was started, and those that would be heard now as they are. */
  readonly log: Heard[] = []
  playing: Heard[] = []
  unlocked = true
  private readonly listeners: (() => void)[] = []
  /** Whether sound was allowed when the page went to the background. */
  private returnsAloud = false

  constructor(private readonly clock: ClockPort) {}

  start(clip: AudioClip, offset: number, loop: boolean, volume: number, ended: () => void): AudioVoice {
    const sound = { clip: clip.name, loop, volume }
    this.log.push({ ...sound })
    this.playing.push(sound)
    const since = this.clock.now()
    const stop = () => {
      if (timer) this.clock.clearTimer(timer)
      this.playing = this.playing.filter((other) => other !== sound)
    }
    const end = () => {
      stop()
      ended()
    }
    const timer = loop ? null : this.clock.setTimer(end, Math.max(0, clip.duration - offset) * 1000)
    return {
      setVolume(v) {
        sound.volume = v
      },
      setChannels() {},
      position: () => offset + (this.clock.now() - since) / 1000,
      stop,
    }
  }

  unload(): void {}

  onUnlock(fn: () => void): void {
    this.listeners.push(fn)
  }

  /** Allows sound, like the first touch of a page that began silent. */
  unlock(): void {
    this.unlocked = true
    for (const fn of this.listeners) fn()
  }

  suspend(): void {
    this.returnsAloud ||= this.unlocked
    this.unlocked = false
  }

  resume(): void {
    if (this.returnsAloud) this.unlock()
    this.returnsAloud = false
  }
}
