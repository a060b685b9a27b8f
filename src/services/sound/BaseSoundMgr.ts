import { CallBackVo } from '#common/CallBackVo'
import { MusicStute, Sound } from '#common/define/Enums'
import { audio } from '#platform/engine/audio'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Completion, Loaded } from '#services/sound/AudioItem'
import { AudioItem } from '#services/sound/AudioItem'
import { SoundSetting } from '#services/sound/SoundSetting'
import type { MusicTypeData } from '#tables/readers/MusicConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** Id of a row of the music table; variants have a suffix. */
export type SoundId = number | string

/** Plays the rows of the music table, as loud as the player wants them. */
export class BaseSoundMgr {
  /** What a new player has. */
  static readonly EFFECT_VOLUME = 0.5
  static readonly BG_VOLUME = 0.5

  private readonly _effects = new SoundSetting('soundNow', MusicStute.effectVolume)
  private readonly _music = new SoundSetting('soundBg', MusicStute.bgVolume)
  /** While effects are silenced for a while. */
  private _volumeBeforePause: number | null = null
  /** By the path of their clip. */
  private readonly _cache = new Map<string, AudioItem>()
  /** Effects that may still sound, in the order of their first playing. */
  private readonly _played = new Set<AudioItem>()
  private _bgItem: AudioItem | null = null

  /** Called when the player is known. Until then everything plays silently. */
  init(): void {
    this._volumeBeforePause = null
    this._effects.readVolume(BaseSoundMgr.EFFECT_VOLUME)
    this._music.readVolume(BaseSoundMgr.BG_VOLUME)
    this.getEffectSoundStorage(true)
    this.getBgSoundStorage(true)
  }

  // --- playing

  /** `cache` false: an item of its own, for those who steer it. */
  playEffect(id: SoundId, completion?: Completion, byTimer = false, cache = true, loaded?: Loaded, loadOnly = false): AudioItem | undefined {
    const row = this.getMusicTD(id)
    if (!row) return undefined
    const item = this.playSound(row.url, row.loopNum, this._effects.audible, Sound.EFFECT, completion, byTimer, cache, loaded, loadOnly)
    for (const old of this._played) if (old.disposed || (old.isPlayComplete && old.loopNum > 0)) this._played.delete(old)
    item.isSettlementRemainPlay = row.isSettlementRemainPlay
    this._played.add(item)
    return item
  }

  /**
   * Plays the sounds one after another; each is removed from the list in its turn, and `completion` is called after the last. An unknown id ends
   * this.
   */
  playMulEffect(ids: SoundId[], completion?: Completion, byTimer = false, cache = true, loaded?: Loaded): AudioItem | undefined {
    const id = ids.shift()
    if (id === undefined) return undefined
    const next = ids.length > 0 ? new CallBackVo(() => this.playMulEffect(ids, completion, byTimer, cache, loaded)) : completion
    return this.playEffect(id, next, byTimer, cache, loaded)
  }

  /** Plays from the beginning, in place of the current music. */
  playMusic(id: SoundId, completion?: Completion, byTimer = false, loaded?: Loaded): AudioItem | undefined {
    const row = this.getMusicTD(id)
    if (!row) return undefined
    // The last track may still be loading, and must not come in after this one.
    this._bgItem?.stopFlag()
    this._bgItem = this.playSound(row.url, row.loopNum, this._music.audible, Sound.MUSIC, completion, byTimer, true, loaded)
    return this._bgItem
  }

  /** An item from the cache always plays, and `loaded` is called at once, because callers need the clip's length each time. */
  playSound(
    url: string,
    loopNum: number,
    volume = 0.3,
    kind = Sound.EFFECT,
    completion?: Completion,
    byTimer = false,
    cache = true,
    loaded?: Loaded,
    loadOnly = false,
  ): AudioItem {
    const known = this.getItem(url)
    if (known?.audioClip && cache) {
      known.playAgain()
      known.soundLoadComplete(volume, kind, completion, byTimer)
      loaded?.(known.audioClip)
      return known
    }
    const item = new AudioItem()
    if (cache) this._cache.set(url, item)
    item.loadSounds(url, loopNum, volume, kind, completion, byTimer, loaded, loadOnly)
    return item
  }

  // --- finding

  getMusicTD(id: SoundId): MusicTypeData | undefined {
    const row: MusicTypeData | undefined = MusicConfig.getInstance().dic[id]
    if (row?.url) return row
    console.warn(row ? `在music.csv中id=${id}的url未配置` : `在music.csv找不到id=${id}`)
    return undefined
  }

  /** The cached item when it can play; one that is still loading, or has failed, is given up. */
  getItem(url: string): AudioItem | undefined {
    const item = this._cache.get(url)
    if (item?.audioClip && !item.disposed) return item
    this._cache.delete(url)
    item?.dispose()
    return undefined
  }

  /** The cached item, loaded or not. */
  getItemById(id: SoundId): AudioItem | undefined {
    const row = this.getMusicTD(id)
    return row && this._cache.get(row.url)
  }

  getPlayingAudioById(id: SoundId): AudioItem | undefined {
    const url = this.getMusicTD(id)?.url
    return [...this._played].find((item) => item.soundUrl === url)
  }

  getBgItem(): AudioItem | null {
    return this._bgItem
  }

  // --- switches and volumes

  getEffectSoundStorage(reload = false): boolean {
    if (reload) {
      this._effects.readSwitch()
      this.setEffectsVolume(this._effects.audible)
    }
    return this._effects.on
  }

  getBgSoundStorage(reload = false): boolean {
    if (reload) {
      this._music.readSwitch()
      this.setMusicVolume(this._music.audible)
    }
    return this._music.on
  }

  setEffectSoundStorage(on: boolean): void {
    this._effects.turn(on)
    this.setEffectsVolume(this._effects.audible)
  }

  setBgSoundStorage(on: boolean): void {
    this._music.turn(on)
    this.setMusicVolume(this._music.audible)
  }

  getEffectsVolume(): number {
    return this._effects.volume
  }

  getMusicVolume(): number {
    return this._music.volume
  }

  /** Also sets the volume of sounds that buttons and transitions play by themselves. */
  setEffectsVolume(volume: number, save = false): void {
    for (const item of this._played) if (!item.disposed) item.setGlobalVolume(volume)
    FuiRoot.inst.volumeScale = volume
    this._effects.choose(volume, save)
  }

  setMusicVolume(volume: number, save = false): void {
    this._bgItem?.setMusicVolume(volume)
    this._music.choose(volume, save)
  }

  // --- pauses: with `persist` the player's switch turns, without it they are for a while

  pauseEffectSound(persist = false): void {
    if (persist) this.setEffectSoundStorage(false)
    else this._volumeBeforePause ??= this._effects.volume
    this.setEffectsVolume(0)
  }

  resumeEffectSound(persist = false): void {
    this._effects.volume = this._volumeBeforePause ?? this._effects.volume
    this._volumeBeforePause = null
    if (persist) this._effects.turn(true)
    this.setEffectsVolume(this._effects.audible)
  }

  pauseBgSound(persist = false): void {
    if (persist) this.setBgSoundStorage(false)
    this.pauseMusic()
  }

  resumeBgSound(persist = false): void {
    if (persist) this.setBgSoundStorage(true)
    if (!this._music.on) return
    this.resumeMusic()
    this.setMusicVolume(this._music.volume)
  }

  pauseMusic(): void {
    this._bgItem?.stopFlag()
    audio.pauseMusic()
  }

  /** A track that has been unloaded begins anew. */
  resumeMusic(): void {
    const item = this._bgItem
    item?.playAgain()
    if (item?.audioID === -1) item.play()
    else audio.resumeMusic()
  }

  pauseAllEffects(): void {
    audio.pauseAllEffects()
  }

  resumeAllEffects(): void {
    audio.resumeAllEffects()
  }

  pauseAll(): void {
    audio.pauseAll()
  }

  resumeAll(): void {
    audio.resumeAll()
  }

  // --- stopping

  stopMusic(): void {
    this._bgItem?.stopFlag()
    audio.stopMusic()
  }

  stopAllMusicWhenSettlement(): void {
    this.stopMusic()
    for (const item of this._played) if (!item.isSettlementRemainPlay) item.stopAllEffect()
  }

  /** Loops that start their own passes, and effects that are still loading, too. */
  stopAllEffects(): void {
    for (const item of this._played) item.stopFlag()
    audio.stopAllEffects()
  }

  /** Frees the decoded sound; cached items play again when they are asked for. */
  uncacheAll(): void {
    this._bgItem?.stopFlag()
    this._bgItem?.clearAudioId()
    this.stopAllEffects()
    this._played.clear()
    audio.uncacheAll()
  }
}
