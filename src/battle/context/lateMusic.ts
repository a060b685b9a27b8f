/** When a player joins a running battle, the music is silent until his HUD has started. */
import { SoundMgr } from '#services/sound/SoundMgr'

/** The volume to restore; 0: the music hasn't been silenced. */
let inLoaderUISoundVolume = 0

export function silenceMusic(): void {
  const sounds = SoundMgr.instance
  if (!sounds.getBgSoundStorage()) return
  inLoaderUISoundVolume = sounds.getMusicVolume()
  sounds.setMusicVolume(0)
}

/** Also called when the battle closes before its HUD has started. */
export function restoreMusic(): void {
  if (inLoaderUISoundVolume !== 0) SoundMgr.instance.setMusicVolume(inLoaderUISoundVolume)
  inLoaderUISoundVolume = 0
}
