/** When a player joins a running battle, the music is silent until his HUD has started. */
import { CombatApi } from '#battle/context/CombatApi'
import { SoundMgr } from '#services/sound/SoundMgr'

export function silenceMusic(): void {
  const sounds = SoundMgr.instance
  if (!sounds.getBgSoundStorage()) return
  CombatApi.inLoaderUISoundVolume = sounds.getMusicVolume()
  sounds.setMusicVolume(0)
}

/** Also called when the battle closes before its HUD has started. */
export function restoreMusic(): void {
  if (CombatApi.inLoaderUISoundVolume !== 0) SoundMgr.instance.setMusicVolume(CombatApi.inLoaderUISoundVolume)
  CombatApi.inLoaderUISoundVolume = 0
}
