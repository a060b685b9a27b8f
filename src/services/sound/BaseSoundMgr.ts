import { CallBackVo } from '#common/CallBackVo'
import { MusicStute, Sound } from '#common/define/Enums'
import { audio } from '#platform/engine/audio'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { PlayOptions, SoundSource } from '#services/sound/AudioItem'
import { AudioItem } from '#services/sound/AudioItem'
import { SoundSetting } from '#services/sound/SoundSetting'
import type { MusicTypeData } from '#tables/readers/MusicConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** Id of a row of the music table; variants have a suffix. */
export type SoundId = number | string

/** Plays the rows of the music table, and keeps the player's switches and volumes. The client's only instance is `SoundMgr.instance`. */
export class BaseSoundMgr {
  /** The volumes of a new player. */
  static readonly EFFECT_VOLUME = 0.5
  static readonly BG_VOLUME = 0.5

  private readonly effects = new SoundSetting('soundNow', MusicStute.effectVolume)
  private readonly music = new SoundSetting('soundBg', MusicStute.bgVolume)
  /** Set while effects are silenced without `persist`. */
  private volumeBeforePause: number | null = null
  /** By the path of their clip. */
  private readonly cache = new Map<string, AudioItem>()
  /** Effects that may still sound, in the order of their first playing. */
  private readonly played = new Set<AudioItem>()
  private bgItem: AudioItem | null = null

  /** Called when the login screen opens: its buttons sound as they did for whoever played on this device last. */
  useLastVolume(): void {
    FuiRoot.inst.volumeScale = this.effects.lastAudible(BaseSoundMgr.EFFECT_VOLUME)
  }

  /** Called when the player is known. Until then everything but buttons plays silently. */
  init(): void {
    this.volumeBeforePause = null
    SoundSetting.rememberPlayer()
    this.effects.readVolume(BaseSoundMgr.EFFECT_VOLUME)
    this.music.readVolume(BaseSoundMgr.BG_VOLUME)
    this.getEffectSoundStorage(true)
    this.getBgSoundStorage(true)
  }

  // --- playing

  playEffect(id: SoundId, options: PlayOptions = {}): AudioItem | undefined {
    const row = this.getMusicTD(id)
    if (!row) return undefined
    const item = this.playSound(row, this.effects.audible, Sound.EFFECT, options)
    for (const old of this.played) if (old.disposed || (old.isPlayComplete && old.loopNum > 0)) this.played.delete(old)
    item.isSettlementRemainPlay = row.isSettlementRemainPlay
    item.onPlay = () => {
      this.played.add(item)
      item.setGlobalVolume(this.effects.audible)
    }
    this.played.add(item)
    return item
  }

  /** Plays the sounds one after another, taking each from the list, and completes with the last. An unknown id ends the row without completion. */
  playMulEffect(ids: SoundId[], options: PlayOptions = {}): AudioItem | undefined {
    const id = ids.shift()
    if (id === undefined) return undefined
    const completion = ids.length > 0 ? new CallBackVo(() => this.playMulEffect(ids, options)) : options.completion
    return this.playEffect(id, { ...options, completion })
  }

  /** Plays from the beginning, in place of the current music. */
  playMusic(id: SoundId, options: PlayOptions = {}): AudioItem | undefined {
    const row = this.getMusicTD(id)
    if (!row) return undefined
    // The last track may still be loading, and must not come in after this one.
    this.bgItem?.stopFlag()
    this.bgItem = this.playSound(row, this.music.audible, Sound.MUSIC, options)
    return this.bgItem
  }

  /** An item from the cache always plays, and `loaded` is called at once, because callers need the clip's length each time. */
  playSound(sound: SoundSource, volume: number, kind: Sound, options: PlayOptions = {}): AudioItem {
    const { cache = true } = options
    const known = this.getItem(sound.url)
    if (known?.audioClip && cache) {
      known.playAgain()
      known.soundLoadComplete(volume, kind, options)
      options.loaded?.(known.audioClip)
      return known
    }
    const item = new AudioItem()
    if (cache) this.cache.set(sound.url, item)
    item.loadSounds(sound, volume, kind, options)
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
    const item = this.cache.get(url)
    if (item?.audioClip && !item.disposed) return item
    this.cache.delete(url)
    item?.dispose()
    return undefined
  }

  /** The cached item, loaded or not. */
  getItemById(id: SoundId): AudioItem | undefined {
    const row = this.getMusicTD(id)
    return row && this.cache.get(row.url)
  }

  getPlayingAudioById(id: SoundId): AudioItem | undefined {
    const url = this.getMusicTD(id)?.url
    return [...this.played].find((item) => item.soundUrl === url)
  }

  getBgItem(): AudioItem | null {
    return this.bgItem
  }

  // --- switches and volumes

  getEffectSoundStorage(reload = false): boolean {
    if (reload) {
      this.effects.readSwitch()
      this.setEffectsVolume(this.effects.audible)
    }
    return this.effects.on
  }

  getBgSoundStorage(reload = false): boolean {
    if (reload) {
      this.music.readSwitch()
      this.setMusicVolume(this.music.audible)
    }
    return this.music.on
  }

  setEffectSoundStorage(on: boolean): void {
    this.effects.turn(on)
    this.setEffectsVolume(this.effects.audible)
  }

  setBgSoundStorage(on: boolean): void {
    this.music.turn(on)
    this.setMusicVolume(this.music.audible)
  }

  getEffectsVolume(): number {
    return this.effects.volume
  }

  getMusicVolume(): number {
    return this.music.volume
  }

  /** Also sets the volume of films, and of sounds that buttons and transitions play by themselves. */
  setEffectsVolume(volume: number, save = false): void {
    for (const item of this.played) if (!item.disposed) item.setGlobalVolume(volume)
    FuiRoot.inst.volumeScale = VideoPlayer.volume = volume
    this.effects.choose(volume, save)
  }

  setMusicVolume(volume: number, save = false): void {
    this.bgItem?.setMusicVolume(volume)
    this.music.choose(volume, save)
  }

  // --- pausing: with `persist` the player's switch is turned and stored, without it only the playing sounds change

  pauseEffectSound(persist = false): void {
    if (persist) this.setEffectSoundStorage(false)
    else this.volumeBeforePause ??= this.effects.volume
    this.setEffectsVolume(0)
  }

  resumeEffectSound(persist = false): void {
    this.effects.volume = this.volumeBeforePause ?? this.effects.volume
    this.volumeBeforePause = null
    if (persist) this.effects.turn(true)
    this.setEffectsVolume(this.effects.audible)
  }

  pauseBgSound(persist = false): void {
    if (persist) this.setBgSoundStorage(false)
    this.pauseTrack()
  }

  resumeBgSound(persist = false): void {
    if (persist) this.setBgSoundStorage(true)
    if (!this.music.on) return
    this.resumeTrack()
    this.setMusicVolume(this.music.volume)
  }

  pauseTrack(): void {
    this.bgItem?.stopFlag()
    audio.pauseMusic()
  }

  /** A track that has been unloaded begins anew. */
  resumeTrack(): void {
    const item = this.bgItem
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
    this.bgItem?.stopFlag()
    audio.stopMusic()
  }

  stopAllMusicWhenSettlement(): void {
    this.stopMusic()
    for (const item of this.played) if (!item.isSettlementRemainPlay) item.stopAllEffect()
  }

  /** Also seamless loops, which would start their next pass, and effects that are still loading. */
  stopAllEffects(): void {
    for (const item of this.played) item.stopFlag()
    audio.stopAllEffects()
  }

  /** Frees the decoded sound; cached items play again when they are asked for. */
  uncacheAll(): void {
    this.bgItem?.stopFlag()
    this.bgItem?.clearAudioId()
    this.stopAllEffects()
    this.played.clear()
    audio.uncacheAll()
  }
}
