import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/**
 * A lobby track that is playing goes on. With the music off it plays silently, so that it is this one that comes when the player turns the music on,
 * not the battle's.
 */
export function playLobbyMusic(): void {
  const playing = SoundMgr.instance.getBgItem()
  const goesOn = playing && !playing.getStopFlag() && MusicConfig.inst.isLobbyBgm(playing.soundUrl)
  if (!goesOn) SoundMgr.instance.playMusic(CommConfig.inst.lobbyMusic)
}
