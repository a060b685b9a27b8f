import { above } from '#common/above'
import { atStartUp } from '#framework/startUp'
import { audio } from '#platform/engine/audio'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { BaseSoundMgr } from '#services/sound/BaseSoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** The music and the effects of the whole client. */
export class SoundMgr extends BaseSoundMgr {
  private static _instance: SoundMgr | undefined

  static get instance(): SoundMgr {
    SoundMgr._instance ??= new SoundMgr()
    return SoundMgr._instance
  }

  // --- effects

  stopMulEffect(ids: readonly SoundId[]): void {
    for (const id of ids) this.getPlayingAudioById(id)?.stopEffect()
  }

  getEffectItemById(id: SoundId): AudioItem | undefined {
    return this.getItemById(id)
  }

  // --- music

  /**
   * Lets a lobby track that is playing go on. With the music switched off the track plays silently, so that the player hears it, and not the
   * battle's music, as soon as he turns the music on.
   */
  playLobbyMusic(): void {
    const current = this.getBgItem()
    const isPlaying = current && !current.getStopFlag() && MusicConfig.inst.isLobbyBgm(current.soundUrl)
    if (!isPlaying) this.playMusic(CommConfig.inst.lobbyMusic)
  }

  isMusicPlaying(): boolean {
    return audio.isMusicPlaying()
  }

  pauseMusic(persist = false): void {
    this.pauseBgSound(persist)
  }

  resumeMusic(persist = false): void {
    this.resumeBgSound(persist)
  }

  // --- both

  stopAll(): void {
    this.stopMusic()
    this.stopAllEffects()
  }
}

declare module '#common/above' {
  interface Above {
    SoundMgr: typeof SoundMgr
  }
}
above.SoundMgr = SoundMgr

atStartUp('started', () => SoundMgr.instance.useLastVolume())
