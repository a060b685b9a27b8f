import { above } from '#common/above'
import { audio } from '#platform/engine/audio'
import type { AudioItem, Completion, Loaded } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { BaseSoundMgr } from '#services/sound/BaseSoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** Music and effects, as screens use them. `BaseSoundMgr` has the rules. */
export class SoundMgr {
  private static _instance: SoundMgr | undefined

  private readonly base = new BaseSoundMgr()

  static get instance(): SoundMgr {
    SoundMgr._instance ??= new SoundMgr()
    return SoundMgr._instance
  }

  init(): void {
    this.base.init()
  }

  // --- effects

  playEffect(id: SoundId, completion?: Completion, byTimer = false, cache = true, loaded?: Loaded, loadOnly = false): AudioItem | undefined {
    return this.base.playEffect(id, completion, byTimer, cache, loaded, loadOnly)
  }

  playMulEffect(ids: SoundId[], completion?: Completion, byTimer = false, cache = true, loaded?: Loaded): AudioItem | undefined {
    return this.base.playMulEffect(ids, completion, byTimer, cache, loaded)
  }

  stopMulEffect(ids: readonly SoundId[]): void {
    for (const id of ids) this.base.getPlayingAudioById(id)?.stopEffect()
  }

  getEffectItemById(id: SoundId): AudioItem | undefined {
    return this.base.getItemById(id)
  }

  pauseEffectSound(persist = false): void {
    this.base.pauseEffectSound(persist)
  }

  resumeEffectSound(persist = false): void {
    this.base.resumeEffectSound(persist)
  }

  setEffectsVolume(volume: number, save = false): void {
    this.base.setEffectsVolume(volume, save)
  }

  getEffectsVolume(): number {
    return this.base.getEffectsVolume()
  }

  /** The switch. */
  getEffectSoundStorage(): boolean {
    return this.base.getEffectSoundStorage()
  }

  stopAllEffects(): void {
    this.base.stopAllEffects()
  }

  // --- music

  playMusic(id: SoundId, completion?: Completion, byTimer = false, loaded?: Loaded): AudioItem | undefined {
    return this.base.playMusic(id, completion, byTimer, loaded)
  }

  /**
   * A lobby track that is playing goes on. With the music off it plays silently, so that it is this one that comes when the player turns the music
   * on, not the battle's.
   */
  playLobbyMusic(): void {
    const playing = this.getBgItem()
    const goesOn = playing && !playing.getStopFlag() && MusicConfig.inst.isLobbyBgm(playing.soundUrl)
    if (!goesOn) this.playMusic(CommConfig.inst.lobbyMusic)
  }

  getBgItem(): AudioItem | null {
    return this.base.getBgItem()
  }

  isMusicPlaying(): boolean {
    return audio.isMusicPlaying()
  }

  pauseMusic(persist = false): void {
    this.base.pauseBgSound(persist)
  }

  resumeMusic(persist = false): void {
    this.base.resumeBgSound(persist)
  }

  setMusicVolume(volume: number, save = false): void {
    this.base.setMusicVolume(volume, save)
  }

  getMusicVolume(): number {
    return this.base.getMusicVolume()
  }

  /** The switch. */
  getBgSoundStorage(): boolean {
    return this.base.getBgSoundStorage()
  }

  stopMusic(): void {
    this.base.stopMusic()
  }

  // --- both

  stopAll(): void {
    this.stopMusic()
    this.stopAllEffects()
  }

  stopAllMusicWhenSettlement(): void {
    this.base.stopAllMusicWhenSettlement()
  }

  uncacheAll(): void {
    this.base.uncacheAll()
  }
}

declare module '#common/above' {
  interface Above {
    SoundMgr: typeof SoundMgr
  }
}
above.SoundMgr = SoundMgr
