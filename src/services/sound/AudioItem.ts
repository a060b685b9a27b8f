import type { CallBackVo } from '#common/CallBackVo'
import { Config } from '#common/Config'
import { Sound } from '#common/define/Enums'
import { MathUtil } from '#common/MathUtil'
import { MulNumber } from '#common/MulNumber'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { LoadMgr } from '#framework/load/LoadMgr'
import { app } from '#platform/engine/App'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import type { SoundState } from '#platform/engine/audio'
import { audio } from '#platform/engine/audio'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'
import { Tween } from '#platform/engine/tween'
import { earVolumes } from '#services/sound/positional'

export type Completion = CallBackVo | null | undefined
export type Loaded = ((clip: AudioClip) => void) | null | undefined

/** A row of the music table, or as much of it as playing needs. */
export interface SoundSource {
  /** The clip's path in the bundle "music". */
  url: string
  /** Above 0: plays once; else it loops. */
  loopNum: number
}

export interface PlayOptions {
  /** Called when the sound has been played to its end. */
  completion?: Completion
  /** Whether the end is measured by the clip's length, so that `completion` is called even if the sound is stopped before. */
  byTimer?: boolean
  /** false: an item of its own, for callers who stop it or change its volume. By default all who play the same clip share one. */
  cache?: boolean
  loaded?: Loaded
  loadOnly?: boolean
}

interface Position {
  x: number
  y: number
}

const NO_INSTANCE = -1
/** The loop count of a sound whose next pass begins before the last one has ended. */
const SEAMLESS = -2
const OVERLAP_MS = 300
const REPLAY_PAUSE_MS = 20
/** A phone needs this long to start a loop. If it is stopped earlier, it plays on. */
const PHONE_LOOP_START_MS = 200

/** A sound: its clip, its playing instances, and its volume. */
export class AudioItem {
  soundUrl = ''
  loopNum = 0
  audioClip: AudioClip | null = null
  /** Id of the instance that was started last. */
  audioID = NO_INSTANCE
  loadComplete = false
  isPlayComplete = false
  disposed = false
  /** Plays on when the settlement screen stops the others. */
  isSettlementRemainPlay = false
  /** Called before an effect plays, also by whoever holds the item: the player may have changed the volume since the last time. */
  onPlay: (() => void) | null = null

  private kind = Sound.EFFECT
  private completion: Completion
  private completesByTimer = false
  private stopped = false
  /** The smallest of its values counts: "Global" or "GlobalBg" is the player's setting, "Self" the volume that the caller gave this sound. */
  private readonly _volume = new MulNumber(1, true)
  private fade: Tween<AudioItem> | null = null
  /** Every instance that may still play. */
  private started: number[] = []
  private overlapID = NO_INSTANCE
  private effectStartedAt = 0
  private pass = 0
  private phoneTimer: TimerId = 0
  private completionTimer: TimerId = 0
  private replayTimer: TimerId = 0
  private seamTimer: TimerId = 0

  // --- loading

  /** Plays as soon as the clip is loaded, unless the item has been stopped by then. */
  loadSounds({ url, loopNum }: SoundSource, volume: number, kind: Sound, options: PlayOptions = {}): void {
    this.soundUrl = url
    this.loopNum = loopNum
    this.kind = kind
    this.loadComplete = false
    this.stopped = options.loadOnly ?? false
    // The player may change it while the clip is loading.
    this._volume.setFlagValue(settingOf(kind), volume)
    const askedAt = now()
    LoadMgr.getInstance().loadRes('music', url, AudioClip, (clip) => {
      this.audioClip = clip
      this.soundLoadComplete(this._volume.getValue(settingOf(kind))?.value ?? volume, kind, options, (now() - askedAt) / 1000)
      options.loaded?.(clip)
    })
  }

  soundLoadComplete(volume: number, kind: Sound, { completion, byTimer = false }: PlayOptions = {}, late = 0): void {
    if (kind !== this.kind) this._volume.unflag(settingOf(this.kind))
    this.kind = kind
    this._volume.setFlagValue(settingOf(kind), volume)
    this.completion = completion
    this.completesByTimer = byTimer
    this.loadComplete = true
    this.pass = 0
    if (!this.stopped) this.play(late)
  }

  getAudioClip(): AudioClip | null {
    return this.audioClip
  }

  // --- playing

  /** Starts another instance; earlier ones play on. An effect that is too `late`, in seconds, stays silent. */
  play(late = 0): void {
    const clip = this.audioClip
    if (!clip || this.disposed) return
    timers.clear(this.phoneTimer)
    this.playAgain()
    if (this.kind === Sound.MUSIC) {
      audio.setMusicVolume(this._volume.value)
      this.audioID = this.addStarted(audio.playMusic(clip, this.loops))
    } else if (this.kind === Sound.AUDIO) this.audioID = this.start(clip, this.loops)
    else this.playEffect(clip, late)
    this.setSoundCompleteCb(this.completion, this.completesByTimer)
  }

  /** Makes a stopped or finished item ready to play. */
  playAgain(): void {
    this.isPlayComplete = false
    this.stopped = false
  }

  private playEffect(clip: AudioClip, late: number): void {
    this.effectStartedAt = now()
    this.onPlay?.()
    if (this.loopNum === SEAMLESS) {
      this.playPass(clip)
      return
    }
    this.audioID = this.start(clip, this.loops, late)
    if (this.loops && app.isNative) this.phoneTimer = timers.once(() => this.stopInstances(this.audioID), PHONE_LOOP_START_MS)
  }

  private playPass(clip: AudioClip): void {
    timers.clear(this.seamTimer)
    if (this.stopped) return
    if (this.getState() === 'playing') this.overlapID = this.start(clip, false)
    else this.audioID = this.start(clip, false)
    const length = Math.ceil(clip.duration * 1000)
    this.seamTimer = timers.once(() => this.playPass(clip), length > OVERLAP_MS ? length - OVERLAP_MS : length)
  }

  private start(clip: AudioClip, loop: boolean, late = 0): number {
    return this.addStarted(audio.play(clip, loop, this._volume.value, late))
  }

  private addStarted(id: number): number {
    this.started = [...this.started.filter((earlier) => audio.getState(earlier) !== 'error'), id]
    return id
  }

  private get loops(): boolean {
    return this.loopNum <= 0
  }

  // --- the end of an instance

  /** A loop never completes. `byTimer`: see `PlayOptions`. */
  setSoundCompleteCb(completion: Completion, byTimer = false): void {
    if (this.audioID === NO_INSTANCE || audio.isLoop(this.audioID)) return
    const complete = () => {
      if (this.disposed) return
      this.isPlayComplete = true
      completion?.apply()
    }
    if (byTimer) this.completionTimer = timers.once(complete, Math.ceil(this.getDuration() * 1000))
    else audio.setFinishCallback(this.audioID, complete)
  }

  /** Plays as often as the loop count says, then calls back. */
  setSoundCompleteCountCb(completion: Completion): void {
    const replay = () => {
      this.play()
      this.setSoundCompleteCountCb(completion)
    }
    audio.setFinishCallback(this.audioID, () => {
      if (++this.pass >= this.loopNum) completion?.apply()
      else this.replayTimer = timers.once(replay, REPLAY_PAUSE_MS)
    })
  }

  // --- volume

  setGlobalVolume(volume: number): void {
    this._volume.setFlagValue('Global', volume)
    this.applyVolume()
  }

  setMusicVolume(volume: number): void {
    this._volume.setFlagValue('GlobalBg', volume)
    audio.setMusicVolume(this._volume.value)
  }

  setVolume(volume: number): void {
    if (!this.disposed && this._volume.setFlagValue('Self', volume)) this.applyVolume()
  }

  /** The sound's own volume; 0 until it was set. */
  get volume(): number {
    return this._volume.getValue('Self')?.value ?? 0
  }

  set volume(volume: number) {
    this.setVolume(volume)
  }

  get selfVolume(): number {
    return this.volume
  }

  setVolumeLerp(volume: number, seconds = 1): void {
    this.fade?.stop()
    // A sound that has no volume of its own yet fades from its present one.
    if (!this._volume.getValue('Self')) this.setVolume(this._volume.value)
    this.fade = new Tween<AudioItem>(this).to(seconds, { volume }).start()
  }

  set3DVolume(listener: Position, source: Position, id = this.audioID, volume = this._volume.value): void {
    // Older apps have no stereo position.
    if (Config.isAndroid && MathUtil.compareVersion(OpenTarnApi.getApkVersion(), '1.2') === 0) return
    audio.setChannelVolumes(id, ...earVolumes(source.x - listener.x, source.y - listener.y, volume, audio.getVolume(id)))
  }

  private applyVolume(): void {
    for (const id of this.started) audio.setVolume(id, this._volume.value)
  }

  // --- what the engine says of the current instance

  getVolume(): number {
    return audio.getVolume(this.audioID)
  }

  /** Seconds. */
  getDuration(): number {
    return audio.getDuration(this.audioID)
  }

  getState(): SoundState {
    return audio.getState(this.audioID)
  }

  get audioState(): SoundState {
    return this.getState()
  }

  // --- pausing and stopping

  /** Stopped or paused. */
  getStopFlag(): boolean {
    return this.stopped
  }

  /** Only marks the item as stopped, so that it doesn't play when its clip has been loaded. */
  stopFlag(): void {
    this.stopped = true
  }

  clearAudioId(): void {
    this.audioID = NO_INSTANCE
  }

  pauseEffect(id = this.audioID): void {
    this.stopped = true
    this.audioID = id
    audio.pause(id)
  }

  resumeEffect(id = this.audioID): void {
    this.stopped = false
    this.audioID = id
    audio.resume(id)
  }

  /** Stops one instance, by default the last one. */
  stopEffect(id = this.audioID): void {
    this.stop(() => {
      audio.stop(id)
      audio.stop(this.overlapID)
    })
  }

  stopAllEffect(): void {
    this.stop(() => this.stopInstances())
  }

  dispose(): void {
    this.disposed = true
    this._volume.reset()
    this.fade?.stop()
    timers.clear(this.completionTimer)
    this.stopAllEffect()
  }

  private stop(stopInstances: () => void): void {
    this.stopped = true
    timers.clear(this.replayTimer)
    timers.clear(this.seamTimer)
    if (!(this.loops && app.isNative && now() - this.effectStartedAt <= PHONE_LOOP_START_MS)) {
      stopInstances()
      return
    }
    // On phones only one instance of a loop should be left, so stopping all but that one also does the work of the cleared timer.
    timers.clear(this.phoneTimer)
    this.phoneTimer = timers.once(() => this.stopInstances(), PHONE_LOOP_START_MS)
  }

  private stopInstances(except = NO_INSTANCE): void {
    for (const id of this.started) if (id !== except) audio.stop(id)
    this.started = this.started.filter((id) => id === except)
  }
}

function settingOf(kind: Sound): string {
  return kind === Sound.EFFECT ? 'Global' : 'GlobalBg'
}
