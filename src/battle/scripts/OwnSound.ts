import type { SoundOptions } from '#battle/context/sounds'
import { playSound } from '#battle/context/sounds'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'

/** Smaller changes of the volume aren't passed on. */
const VOLUME_STEP = 0.1

/** 1 in the nearer half of the range, then falling to 0 at its end. */
export function volumeAt(distance: number, range: number): number {
  return Math.max(0, Math.min(1, 2 - (2 * distance) / range))
}

/** A clip that is still on its way plays when it arrives. */
export function replay(item: AudioItem): void {
  item.playAgain()
  item.play()
}

/** A sound with an audio item of its own, which a script starts, turns down and stops. */
export class OwnSound {
  /** Whether the sound was started at least once. */
  hasPlayed = false
  private item: AudioItem | null = null
  /** The volume that was set last; NaN: none yet. */
  private volume = Number.NaN
  /** The music table lacks the id, which has been logged once. */
  private isUnknown = false

  constructor(readonly id = 0) {}

  get isPlaying(): boolean {
    return !!this.item && !this.item.getStopFlag() && !this.item.isPlayComplete
  }

  /** Heard from anywhere. Nothing while it plays. */
  play(id: SoundId = this.id): void {
    if (!id || this.isUnknown || this.isPlaying) return
    this.stop()
    this.item = SoundMgr.instance.playEffect(id, { cache: false }) ?? null
    this.isUnknown = !this.item
    this.hasPlayed = true
  }

  /** Like `play`, but only if the viewer can hear a sound from that place. */
  playAt(place: SoundOptions): void {
    if (!this.id || this.isPlaying) return
    this.stop()
    this.item = playSound(this.id, { ...place, reuse: false })
  }

  /** Called in every update in which the sound is wanted. A sound that has played to its end isn't repeated. */
  keep(id: SoundId = this.id): void {
    if (!this.item || this.item.getStopFlag()) this.play(id)
  }

  /** Keeps it while the listener is in range, softer with distance. Both lengths may be squared. */
  keepWithin(distance: number, range: number): void {
    if (distance > range) {
      this.stop()
      return
    }
    this.keep()
    this.fadeTo(volumeAt(distance, range))
  }

  stop(): void {
    this.item?.dispose()
    this.item = null
    this.volume = Number.NaN
  }

  private fadeTo(volume: number): void {
    if (volume === this.volume || (volume < 1 && Math.abs(volume - this.volume) < VOLUME_STEP)) return
    this.volume = volume
    this.item?.setVolume(volume)
  }
}
