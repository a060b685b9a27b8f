import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { AudioPort, AudioVoice, ClockPort } from '#platform/ports'

interface StartedSound {
  clip: string
  loop: boolean
  volume: number
}

/** Plays nothing. Sounds end by the clock, after their duration. */
export class SilentAudio implements AudioPort {
  /** `log`: all sounds, as they were started. `playing`: those that would be heard now, with their present values. */
  readonly log: StartedSound[] = []
  playing: StartedSound[] = []
  unlocked = true
  private readonly listeners: (() => void)[] = []
  /** Whether sound was allowed before the page went to the background. */
  private wasUnlocked = false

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

  /** Allows sound, as the player's first touch does. */
  unlock(): void {
    this.unlocked = true
    for (const fn of this.listeners) fn()
  }

  suspend(): void {
    this.wasUnlocked ||= this.unlocked
    this.unlocked = false
  }

  resume(): void {
    if (this.wasUnlocked) this.unlock()
    this.wasUnlocked = false
  }
}
