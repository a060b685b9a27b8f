import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'

/** An item of its own, so that it can be stopped without touching others of the same sound. */
export function playSound(id: number | undefined): AudioItem | undefined {
  return id ? SoundMgr.instance.playEffect(id, { cache: false }) : undefined
}

/** Plays the kept item again, or makes it. */
export function replaySound(kept: AudioItem | undefined, id: number): AudioItem | undefined {
  kept?.play()
  return kept ?? playSound(id)
}

export function endSound(sounds: Map<number, AudioItem | undefined> | undefined, key: number): void {
  sounds?.get(key)?.stopAllEffect()
  sounds?.delete(key)
}
