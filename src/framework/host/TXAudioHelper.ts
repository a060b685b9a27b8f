/*
 * Gives one interface to the voice service of the Android app, the iOS app and browsers. Apps are
 * called by method name through `android` and `ios`; browsers use the object that `login` creates
 * in `web`. Answers come back through static methods: `onEvent` for rooms, `onSpeechToText` and
 * `onError` for recordings, and `onH5Event`, which turns a browser's room events into the same
 * `onEvent` calls. The state is static, so all instances share one room, one recording and one set
 * of waiting callbacks.
 */
import { above } from '#common/above'
import type { CallBackVo } from '#common/CallBackVo'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { settings } from '#common/settings'
import { android, ios } from '#framework/host/calls'
import { HostAnswers } from '#framework/host/HostAnswers'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import type { HostValue } from '#platform/ports'
import { globals } from '#platform/util/globals'
import { installSilentVoice } from '#platform/voice/silentVoice'
import type { VoiceStream, WebVoice, WebVoiceParam } from '#platform/voice/WebVoice'

type Id = string | number
/** Result 0: done. */
type RoomAnswer = [result: number, message?: string]
/** Code 0: recognised. */
export type RecordingCallback = (text: string | undefined, code: number) => void

const ANDROID = 'service/ServiceGme'
const IOS = 'ZKGMEAudioManage'
const PHONE_ROOM_TYPE = 2
const WEB_ROOM_TYPE = 1
/**
 * Any result other than 0 is a failure, so a caller handles a missing answer like a refusal.
 */
const TIMEOUT_ANSWER: RoomAnswer = [-1, 'timeout']

/** Calls a method of the phone's app. It has the same name in both systems, but an iOS selector ends with a colon for each argument. */
function callService(method: string, value?: string | number | boolean): void {
  // Compares with undefined because false and 0 are real arguments. `callService('EnableMic',
  // false)` calls 'EnableMic' on Android and 'EnableMic:' on iOS; `callService('ExitRoom')` gets
  // no colon.
  const args = value === undefined ? [] : [value]
  android(ANDROID, method, 'void', ...args)
  ios(IOS, method + ':'.repeat(args.length), 'void', ...args)
}

function queryService(method: string, result: 'int' | 'bool'): HostValue {
  // iOS is asked only if the Android call gives null or undefined. A 0 or false from Android is a
  // reply and stands.
  return android(ANDROID, method, result) ?? ios(IOS, method, result)
}

function findWebService(): (new () => WebVoice) & { Param: WebVoiceParam } {
  // Must come before the lookup, which relies on a voice service having been published.
  installSilentVoice()
  return globals.lookup('WebGMEAPI')!
}

/** The voice service, which differs between the Android app, the iOS app and browsers. */
export class TXAudioHelper {
  /**
   * The phones' event numbers, as `onEvent` gets them. Browser events are compared with the
   * numbers of the web service's own `event` object.
   */
  static readonly ITMG_MAIN_EVENT_TYPE_ENTER_ROOM = 1
  static readonly ITMG_MAIN_EVENT_TYPE_EXIT_ROOM = 2

  /** Whether the service says that the player is in a room. */
  static isInRoom = false
  /**
   * Holds one callback at a time: starting a recording replaces the one before.
   */
  static speechToTextCb: RecordingCallback | null = null
  /** Browsers only, by user id. Includes the player's own stream while his microphone is on. */
  static readonly h5StreamList = new Map<string, VoiceStream>()

  /**
   * Entering and leaving have separate queues, so an answer to one can't reach a callback of the
   * other.
   */
  private static readonly enterRoomCb = new HostAnswers<RoomAnswer>(TIMEOUT_ANSWER)
  private static readonly exitRoomCb = new HostAnswers<RoomAnswer>(TIMEOUT_ANSWER)
  /**
   * A level that isn't reported in time counts as silence.
   */
  private static readonly levelCb = new HostAnswers<[level: number]>([0])
  /** Browsers only. Set by the login. */
  private static web: WebVoice | undefined
  /**
   * True from the start of a recording until it is stopped, cancelled or answered. It lets
   * `endRecording` run more than once without harm.
   */
  private static recording = false
  /** The recording has paused the music itself. */
  private static hasPausedMusic = false

  // --- session and room

  initApp(): void {
    android(ANDROID, 'initApp', 'void', settings.voiceAppId, '')
    ios(IOS, 'InitApp:', 'void', settings.voiceAppId)
  }

  /**
   * In a browser the service object is made at the first login and kept; later logins only
   * initialise it again with the new user.
   */
  login(userId: Id, token: string): void {
    android(ANDROID, 'login', 'void', String(userId), token)
    ios(IOS, 'Login:andAuthBuffer:', 'void', String(userId), token)
    // In apps `web` therefore stays undefined, and each `web?.` call in this class does nothing
    // there.
    if (app.isNative) return
    TXAudioHelper.web ??= new (findWebService())()
    TXAudioHelper.web.Init(globals.lookup('document'), settings.voiceAppId, String(userId))
    TXAudioHelper.web.SetTMGDelegate(TXAudioHelper.onH5Event)
  }

  logout(): void {
    android(ANDROID, 'logout', 'void')
    ios(IOS, 'LoginOut', 'void')
  }

  EnterRoom(roomId: Id, token: string, callback: (...answer: RoomAnswer) => void): void {
    // The callback is queued before the call, so that even an immediate answer finds it. If no
    // answer comes, for instance in a browser without a login, it gets -1 and 'timeout' after ten
    // seconds.
    TXAudioHelper.enterRoomCb.add(callback)
    android(ANDROID, 'EnterRoom', 'void', String(roomId), token, PHONE_ROOM_TYPE)
    ios(IOS, 'EnterRoomWithRoomId:andAuthBuffer:andRoomType:', 'void', String(roomId), token, PHONE_ROOM_TYPE)
    TXAudioHelper.web?.EnterRoom(String(roomId), WEB_ROOM_TYPE, token)
  }

  /** The callback is also called when there is no room to leave. */
  ExitRoom(callback: (...answer: RoomAnswer) => void): void {
    TXAudioHelper.exitRoomCb.add(callback)
    // Apps send their own exit event. A browser outside of a room would send none, so that answer
    // is made here with result 0 and the callback needn't wait for the timeout.
    if (app.isNative) callService('ExitRoom')
    else if (this.IsRoomEntered()) TXAudioHelper.web?.ExitRoom()
    else TXAudioHelper.answerSoon(TXAudioHelper.ITMG_MAIN_EVENT_TYPE_EXIT_ROOM, '')
  }

  IsRoomEntered(): boolean {
    // Asks the service itself. `isInRoom` above only follows the events and may lag behind.
    return app.isNative ? Boolean(queryService('IsRoomEntered', 'bool')) : findWebService().Param.isInRoom
  }

  // --- speaking

  EnableMic(on: boolean): void {
    callService('EnableMic', on)
    TXAudioHelper.web?.EnableMic(on)
  }

  GetMicState(): boolean {
    // The service replies with a number; 0 means off.
    return Boolean(queryService('GetMicState', 'int'))
  }

  EnableAudioCaptureDevice(on: boolean): void {
    callService('EnableAudioCaptureDevice', on)
  }

  IsAudioCaptureDeviceEnabled(): boolean {
    return Boolean(queryService('IsAudioCaptureDeviceEnabled', 'bool'))
  }

  EnableAudioSend(on: boolean): void {
    callService('EnableAudioSend', on)
  }

  IsAudioSendEnabled(): boolean {
    return Boolean(queryService('IsAudioSendEnabled', 'bool'))
  }

  GetMicLevel(): number {
    return Number(queryService('GetMicLevel', 'int'))
  }

  GetSendStreamLevel(): number {
    return Number(queryService('GetSendStreamLevel', 'int'))
  }

  SetMicVolume(volume: number): void {
    callService('SetMicVolume', volume)
    TXAudioHelper.web?.SetMicVolume(volume)
  }

  GetMicVolume(): number {
    return Number(queryService('GetMicVolume', 'int'))
  }

  /** The player hears himself. The Android app can only switch it on. */
  EnableLoopBack(on: boolean): void {
    android(ANDROID, 'EnableLoopBack', 'void')
    ios(IOS, 'EnableLoopBack:', 'void', on)
  }

  // --- listening

  EnableSpeaker(on: boolean): void {
    callService('EnableSpeaker', on)
    TXAudioHelper.web?.EnableSpeaker(on)
  }

  GetSpeakerState(): number {
    return Number(queryService('GetSpeakerState', 'int'))
  }

  EnableAudioPlayDevice(on: boolean): void {
    callService('EnableAudioPlayDevice', on)
  }

  EnableAudioRecv(on: boolean): void {
    callService('EnableAudioRecv', on)
  }

  IsAudioRecvEnabled(): boolean {
    return Boolean(queryService('IsAudioRecvEnabled', 'bool'))
  }

  GetSpeakerLevel(): number {
    return Number(queryService('GetSpeakerLevel', 'int'))
  }

  SetSpeakerVolume(volume: number): void {
    callService('SetSpeakerVolume', volume)
  }

  GetSpeakerVolume(): number {
    return Number(queryService('GetSpeakerVolume', 'int'))
  }

  /** How loud another player is heard, 0 to 100. */
  GetRecvStreamLevel(userId: Id, callback: (level: number) => void): void {
    // Streams are stored by text ids, so a numeric id must be converted or it would not be found.
    // Android answers later through the queue, while iOS and browsers answer before this method
    // returns. A browser's level of 0.25 becomes 25, and a player without a stream gives 0.
    const id = String(userId)
    if (Config.isAndroid) {
      TXAudioHelper.levelCb.add(callback)
      // The app calls back by this text, so `_GetRecvStreamLevelCb` must keep its name. The call's
      // own return value isn't used.
      android(ANDROID, 'GetRecvStreamLevel', 'int', id, 'TXAudioHelper._GetRecvStreamLevelCb')
    } else if (Config.isIOS) callback(Number(ios(IOS, 'GetRecvStreamLevel:', 'int', id)))
    else callback(100 * (TXAudioHelper.h5StreamList.get(id)?.getAudioLevel() ?? 0))
  }

  /** Phones only: browsers can't mute a single player. */
  AddAudioBlackList(userId: Id): void {
    callService('AddAudioBlackList', String(userId))
  }

  RemoveAudioBlackList(userId: Id): void {
    callService('RemoveAudioBlackList', String(userId))
  }

  // --- speech to text

  startRecording(callback: RecordingCallback): void {
    // Stored before the check for browsers, because there `stopRecordingAndToText` still answers
    // it with a notice.
    TXAudioHelper.speechToTextCb = callback
    if (app.isBrowser) return
    // Set before the service starts, so that an error reported during the call already finds a
    // recording to end and brings the music back.
    TXAudioHelper.recording = true
    TXAudioHelper.pauseMusic()
    queryService('StartRecording', 'int')
  }

  /**
   * The music returns at once. The callback isn't called from here.
   */
  CancelRecording(): void {
    queryService('CancelRecording', 'int')
    TXAudioHelper.endRecording()
  }

  stopRecordingAndToText(): void {
    callService('StopRecordingAndToText')
    // The music doesn't wait for the text. When the text arrives, `onSpeechToText` ends the
    // recording again, which then has no effect.
    TXAudioHelper.endRecording()
    // Browsers get a notice that speech to text isn't supported yet. Its code is 0, so the caller
    // shows it like a recognised text.
    if (app.isBrowser) TXAudioHelper.onSpeechToText('网页版暂不支持语音转文字', 0)
  }

  /** Pauses music and effects during a recording. The player's settings stay unchanged. */
  static pauseMusic(): void {
    // `||=` keeps an earlier true. On a second pause the music is already stopped; a plain
    // assignment would store false, and `resumeMusic` would leave it silent.
    TXAudioHelper.hasPausedMusic ||= !above.SoundMgr?.instance.getBgItem()?.getStopFlag()
    above.SoundMgr?.instance.pauseMusic(false)
    above.SoundMgr?.instance.pauseEffectSound(false)
  }

  /** Music that was paused before, for instance by a video, stays so. */
  static resumeMusic(): void {
    // Effects come back in either case, but music only if `pauseMusic` found it playing. The flag
    // is then cleared for the next pause.
    if (TXAudioHelper.hasPausedMusic) above.SoundMgr?.instance.resumeMusic(false)
    TXAudioHelper.hasPausedMusic = false
    above.SoundMgr?.instance.resumeEffectSound(false)
  }

  private static endRecording(): void {
    // Without this check a late answer or an error outside of a recording would resume music that
    // something else has paused.
    if (!TXAudioHelper.recording) return
    TXAudioHelper.recording = false
    TXAudioHelper.resumeMusic()
  }

  /** Browsers only. The callback gets whether this browser supports voice. false: that can't be checked, and the callback is never called. */
  checkSystemRequirements(callback: CallBackVo): boolean {
    // `trtc` may be missing from the service. The caller must look at the returned value, since
    // the callback alone wouldn't tell.
    const checker = findWebService().Param.trtc
    if (!checker) {
      Log.w('TXAudioHelper', 'the voice service cannot check this browser')
      return false
    }
    // A failed check counts as a browser without voice, so the callback is called either way.
    checker.checkSystemRequirements().then(
      (able) => callback.apply(able),
      () => callback.apply(false),
    )
    return true
  }

  // --- the service calls these

  static onEvent(type: number, result: number, message?: string): void {
    TXAudioHelper.printCode(`onEvent ${type}`, result, message)
    if (type === TXAudioHelper.ITMG_MAIN_EVENT_TYPE_ENTER_ROOM) {
      // A refused entry leaves the flag as it was. The flag changes before the callback runs, so
      // the callback already sees the new state.
      if (result === 0) TXAudioHelper.isInRoom = true
      TXAudioHelper.enterRoomCb.answerNext(result, message)
    } else if (type === TXAudioHelper.ITMG_MAIN_EVENT_TYPE_EXIT_ROOM) {
      // Leaving clears the flag whatever the result is.
      TXAudioHelper.isInRoom = false
      TXAudioHelper.exitRoomCb.answerNext(result, message)
    }
  }

  /**
   * Errors go to the waiting speech callback, with no text and the error's code. Without such a
   * callback only the log and the end of a recording remain.
   */
  static onError(code: number, message?: string): void {
    TXAudioHelper.printCode('onError', code, message)
    TXAudioHelper.onSpeechToText(undefined, code)
  }

  /** Also ends the recording, which the player may not have stopped, for instance when the microphone was refused. */
  static onSpeechToText(text: string | undefined, code: number): void {
    // The callback is taken out and the recording ended before it is called. It may start the next
    // recording at once; clearing afterwards would lose the new callback and end the new
    // recording. A second answer finds null and calls nothing.
    const callback = TXAudioHelper.speechToTextCb
    TXAudioHelper.speechToTextCb = null
    TXAudioHelper.endRecording()
    callback?.(text, code)
  }

  static _GetRecvStreamLevelCb(level: number): void {
    TXAudioHelper.levelCb.answerNext(level)
  }

  /**
   * Handed to the browser's service as its delegate in `login`. It uses no `this`, so it works
   * when called detached from the class.
   */
  static onH5Event(type: number, data: unknown): void {
    const streams = TXAudioHelper.h5StreamList
    const event = TXAudioHelper.web?.event
    // `data` has this shape only in the two stream events; the other cases must not use `remote`.
    const remote = data as VoiceStream
    switch (type) {
      case event?.ITMG_MAIN_EVENT_TYPE_ENTER_ROOM:
        // Goes through `onEvent` like a phone's answer, so the flag and the waiting callbacks are
        // handled in one place. The result passed on is 0.
        TXAudioHelper.answerSoon(TXAudioHelper.ITMG_MAIN_EVENT_TYPE_ENTER_ROOM)
        break
      case event?.ITMG_MAIN_EVENT_TYPE_EXIT_ROOM:
        TXAudioHelper.answerSoon(TXAudioHelper.ITMG_MAIN_EVENT_TYPE_EXIT_ROOM)
        break
      case event?.ITMG_MAIN_EVENT_TYPE_MICROPHONE_ENABLE_RESULT:
        TXAudioHelper.microphoneSwitched((data as { errorCode: number }).errorCode)
        break
      case event?.ITMG_MAIN_EVENT_TYPE_REMOTESTREAM_IN:
        // A stream that comes in again under the same id replaces the old one.
        streams.set(remote.getUserId(), remote)
        break
      case event?.ITMG_MAIN_EVENT_TYPE_REMOTESTREAM_OUT:
        streams.delete(remote.getUserId())
    }
  }

  /** `code` 1: on, 0: off. */
  private static microphoneSwitched(code: number): void {
    // The own stream is stored under the same kind of text key as remote ones, so
    // `GetRecvStreamLevel` also works for the player's own id.
    const me = String(GlobalValue.userInfo.userID)
    const stream = findWebService().Param.localStream_
    // Switched on without a local stream, or with another code, the map stays as it is.
    if (code === 1 && stream) TXAudioHelper.h5StreamList.set(me, stream)
    else if (code === 0) TXAudioHelper.h5StreamList.delete(me)
  }

  /** Answers after the call has returned, as phones do. */
  private static answerSoon(type: number, message?: string): void {
    // The delay lets the caller finish first, so its callback doesn't run in the middle of its own
    // call. The result is 0.
    timers.once(() => TXAudioHelper.onEvent(type, 0, message), 1)
  }

  static printCode(what: string, code: number, message = ''): void {
    TXAudioHelper.printLog(`${what}: ${code} ${message}`)
  }

  static printLog(text: string): void {
    Log.d('TXAudioHelper', text)
  }
}

// Makes the static methods reachable by name from outside, as the text given to Android in
// `GetRecvStreamLevel` requires.
globals.publish('TXAudioHelper', TXAudioHelper)
