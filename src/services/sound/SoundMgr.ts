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

  private readonly _base = new BaseSoundMgr()

  static get instance(): SoundMgr {
    SoundMgr._instance ??= new SoundMgr()
    return SoundMgr._instance
  }

  init(): void {
    this._base.init()
  }

  // --- effects

  playEffect(id: SoundId, completion?: Completion, byTimer = false, cache = true, loaded?: Loaded, loadOnly = false): AudioItem | undefined {
    return this._base.playEffect(id, completion, byTimer, cache, loaded, loadOnly)
  }

  playMulEffect(ids: SoundId[], completion?: Completion, byTimer = false, cache = true, loaded?: Loaded): AudioItem | undefined {
    return this._base.playMulEffect(ids, completion, byTimer, cache, loaded)
  }

  stopMulEffect(ids: readonly SoundId[]): void {
    for (const id of ids) this._base.getPlayingAudioById(id)?.stopEffect()
  }

  getEffectItemById(id: SoundId): AudioItem | undefined {
    return this._base.getItemById(id)
  }

  pauseEffectSound(persist = false): void {
    this._base.pauseEffectSound(persist)
  }

  resumeEffectSound(persist = false): void {
    this._base.resumeEffectSound(persist)
  }

  setEffectsVolume(volume: number, save = false): void {
    this._base.setEffectsVolume(volume, save)
  }

  getEffectsVolume(): number {
    return this._base.getEffectsVolume()
  }

  /** The switch. */
  getEffectSoundStorage(): boolean {
    return this._base.getEffectSoundStorage()
  }

  stopAllEffects(): void {
    this._base.stopAllEffects()
  }

  // --- music

  playMusic(id: SoundId, completion?: Completion, byTimer = false, loaded?: Loaded): AudioItem | undefined {
    return this._base.playMusic(id, completion, byTimer, loaded)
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
    return this._base.getBgItem()
  }

  isMusicPlaying(): boolean {
    return audio.isMusicPlaying()
  }

  pauseMusic(persist = false): void {
    this._base.pauseBgSound(persist)
  }

  resumeMusic(persist = false): void {
    this._base.resumeBgSound(persist)
  }

  setMusicVolume(volume: number, save = false): void {
    this._base.setMusicVolume(volume, save)
  }

  getMusicVolume(): number {
    return this._base.getMusicVolume()
  }

  /** The switch. */
  getBgSoundStorage(): boolean {
    return this._base.getBgSoundStorage()
  }

  stopMusic(): void {
    this._base.stopMusic()
  }

  // --- both

  stopAll(): void {
    this.stopMusic()
    this.stopAllEffects()
  }

  stopAllMusicWhenSettlement(): void {
    this._base.stopAllMusicWhenSettlement()
  }

  uncacheAll(): void {
    this._base.uncacheAll()
  }
}

declare module '#common/above' {
  interface Above {
    SoundMgr: typeof SoundMgr
  }
}
above.SoundMgr = SoundMgr
