import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'

/** Creates a new audio item, which can be stopped without stopping others that play the same sound. */
export function playSound(id: number | undefined): AudioItem | undefined {
  return id ? SoundMgr.instance.playEffect(id, { cache: false }) : undefined
}

/** Plays the sound again, or creates it if there is none yet. */
export function replaySound(sound: AudioItem | undefined, id: number): AudioItem | undefined {
  sound?.play()
  return sound ?? playSound(id)
}

export function endSound(sounds: Map<number, AudioItem | undefined> | undefined, key: number): void {
  sounds?.get(key)?.stopAllEffect()
  sounds?.delete(key)
}
