import type { SoundOptions } from '#battle/context/sounds'
import { playSound } from '#battle/context/sounds'
import { GlobalValue } from '#common/GlobalValue'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'

/** Smaller changes of the volume are ignored. */
const VOLUME_STEP = 0.1

/** The volume at a distance: 1 in the nearer half of the range, then falling to 0 at its end. */
export function volumeAt(distance: number, range: number): number {
  return Math.max(0, Math.min(1, 2 - (2 * distance) / range))
}

/** Plays the item from its start. If its clip is still loading, it begins afterwards. */
export function replay(item: AudioItem): void {
  item.playAgain()
  item.play()
}

/** A sound that a script starts, stops and changes in volume. It has an audio item of its own. The results silence it for good. */
export class OwnSound {
  /** Whether the sound was started at least once. */
  hasPlayed = false
  private item: AudioItem | null = null
  /** The last volume; NaN: none has been set. */
  private volume = Number.NaN
  /** The last id that isn't in the table of sounds. That is logged only once. */
  private unknown: SoundId | undefined

  constructor(readonly id = 0) {}

  get isPlaying(): boolean {
    return !!this.item && !this.item.getStopFlag() && !this.item.isPlayComplete
  }

  /** Starts the sound, unless it is playing. It is heard from anywhere. */
  play(id: SoundId = this.id): void {
    if (!id || id === this.unknown || this.isPlaying || GlobalValue.isInSettlement) return
    this.stop()
    this.item = SoundMgr.instance.playEffect(id, { cache: false }) ?? null
    if (!this.item) this.unknown = id
    this.hasPlayed = true
  }

  /** Like `play`, but only if the viewer can hear a sound from that place. */
  playAt(place: SoundOptions): void {
    if (!this.id || this.isPlaying || GlobalValue.isInSettlement) return
    this.stop()
    this.item = playSound(this.id, { ...place, reuse: false })
  }

  /** To be called in every update in which the sound shall play. It isn't repeated at its end. */
  keep(id: SoundId = this.id): void {
    if (!this.item || this.item.getStopFlag()) this.play(id)
  }

  /** Like `keep`, but only within a range, and softer with distance. Both lengths may be squared. */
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
