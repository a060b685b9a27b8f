/*
 * Wraps a voice service that the app may offer as a global, so that callers needn't check whether
 * it exists. `initAgroa` registers the event hooks and sets the service up; after that, channels
 * can be joined and left. Requests go straight to the service, while its events come back through
 * `hooks` and keep `joined` up to date. The two mute states are remembered here and sent again
 * after each successful join.
 */
import { Config } from '#common/Config'
import { Log } from '#common/Log'
import { settings } from '#common/settings'
import { globals } from '#platform/util/globals'

// biome-ignore lint/suspicious/noExplicitAny: each event has arguments of its own
type Hook = (...args: any[]) => void

/** What an Android app may offer as the global `agora`. */
export interface SecondVoice {
  readonly CHANNEL_PROFILE_LIVE_BROADCASTING: number
  readonly CLIENT_ROLE_BROADCASTER: number
  on(event: string, hook: Hook, owner: object): void
  off(event: string, hook: Hook, owner: object): void
  init(appId: string): void
  setChannelProfile(profile: number): void
  setClientRole(role: number): void
  joinChannel(token: string, channel: string, info: string, user: number): void
  leaveChannel(): void
  muteAllRemoteAudioStreams(mute: boolean): void
  muteRemoteAudioStream(user: number, mute: boolean): void
  muteLocalAudioStream(mute: boolean): void
  setEnableSpeakerphone(on: boolean): void
  enableAudio(): void
  disableAudio(): void
  /** 0: done. */
  enableAudioVolumeIndication(interval: number, smoothing: number, detectVoice: boolean): number
}

/**
 * Looked up on each use, not once when the module loads.
 */
const offered = () => globals.lookup<SecondVoice>('agora')
/**
 * Gives undefined on other platforms, where the `?.` calls then do nothing.
 */
const onAndroid = () => (Config.isAndroid ? offered() : undefined)

/** A second voice service, which only Android apps can have. The game's rooms don't use it at present. */
export class AgoraHelper {
  /** The states that were requested last. They also hold in a channel that is joined later. */
  muteLocal = false
  muteRemote = false
  /**
   * Follows the service's events, not the calls: `joinChannel` and `leaveChannel` don't set it
   * themselves.
   */
  joined = false
  onAudioVolumeIndicationCallback: ((speakers: unknown[]) => void) | null = null

  /**
   * Built once and kept, because `off` needs the same function objects that `on` was given, and
   * `logging` makes a new one on each call. The methods are stored unbound, so they rely on being
   * called with the `owner` passed to `on` as their `this`.
   */
  private readonly hooks: Record<string, Hook> = {
    'join-channel-success': this.onJoinChannelSuccess,
    'leave-channel': this.onLeaveChannel,
    'audio-volume-indication': this.onAudioVolumeIndication,
    'rejoin-channel-success': this.logging('onRejoinChannelSuccess'),
    warning: (code, message) => this.printCode('onWarning', code, message),
    error: (code, message) => this.printCode('onError', code, message),
    'audio-quality': this.logging('onAudioQuality'),
    'network-quality': this.logging('onNetworkQuality'),
    'user-joined': this.logging('onUserJoined'),
    'user-offline': this.logging('onUserOffline'),
    'user-mute-audio': this.logging('onUserMuteAudio'),
    'audio-routing-changed': this.logging('onAudioRoutingChanged'),
    'connection-lost': this.logging('onConnectionLost'),
    'connection-interrupted': this.logging('onConnectionInterrupted'),
    'request-token': this.logging('onRequestToken'),
    'connection-banned': this.logging('onConnectionBanned'),
    'client-role-changed': this.logging('onClientRoleChanged'),
  }

  initAgroa(): void {
    const service = onAndroid()
    if (!service) return
    // The hooks go on before `init`, so that events raised during it find them.
    this.initAgoraEvents()
    service.init(settings.secondVoiceAppId)
    service.setChannelProfile(service.CHANNEL_PROFILE_LIVE_BROADCASTING)
    service.setClientRole(service.CLIENT_ROLE_BROADCASTER)
  }

  initAgoraEvents(): void {
    for (const [event, hook] of Object.entries(this.hooks)) onAndroid()?.on(event, hook, this)
  }

  uninitAgoraEvents(): void {
    for (const [event, hook] of Object.entries(this.hooks)) onAndroid()?.off(event, hook, this)
  }

  joinChannel(channel: string, token: string, user = 0): void {
    // Returns before leaving, so an empty channel name keeps the player in the channel that he is
    // in.
    if (!channel) {
      this.printLog('Please input channel!')
      return
    }
    this.leaveChannel()
    // The service takes the token first and the channel second, the reverse of this method.
    offered()?.joinChannel(token, channel, '', user)
  }

  leaveChannel(): void {
    if (this.joined) onAndroid()?.leaveChannel()
  }

  /**
   * Only a change reaches the service, but the wish is kept even if there is none to tell. After
   * `muteAllRemoteAudio(true)`, a second call with true sends nothing.
   */
  muteAllRemoteAudio(mute: boolean): void {
    if (mute !== this.muteRemote) onAndroid()?.muteAllRemoteAudioStreams(mute)
    this.muteRemote = mute
  }

  /**
   * Not remembered here, so `onJoinChannelSuccess` doesn't restore it in the next channel.
   */
  muteRemoteAudioStream(user: number, mute: boolean): void {
    offered()?.muteRemoteAudioStream(user, mute)
  }

  muteLocalAudio(mute: boolean): void {
    if (mute !== this.muteLocal) onAndroid()?.muteLocalAudioStream(mute)
    this.muteLocal = mute
  }

  enableSpeaker(on: boolean): void {
    onAndroid()?.setEnableSpeakerphone(on)
  }

  enableAudio(on: boolean): void {
    if (on) onAndroid()?.enableAudio()
    else onAndroid()?.disableAudio()
  }

  enableAudioVolumeIndication(interval: number, smoothing: number, done?: (answer: object) => void, failed?: (answer: { msg: string }) => void): void {
    // Without a service the comparison is `undefined === 0`, so `failed` runs, as it does for any
    // code but 0. The callback runs before this method returns.
    if (offered()?.enableAudioVolumeIndication(interval, smoothing, true) === 0) done?.({})
    else failed?.({ msg: 'enableAudioVolumeIndication失败' })
  }

  // --- the service's events

  onJoinChannelSuccess(): void {
    // Sends both states whether or not they changed, because the setters skip repeated values and
    // wouldn't send them again for the new channel.
    onAndroid()?.muteLocalAudioStream(this.muteLocal)
    onAndroid()?.muteAllRemoteAudioStreams(this.muteRemote)
    this.joined = true
  }

  onLeaveChannel(): void {
    this.joined = false
  }

  onAudioVolumeIndication(speakers: unknown[]): void {
    // Without a callback the levels are dropped.
    this.onAudioVolumeIndicationCallback?.(speakers)
  }

  printCode(what: string, code: number, message: string): void {
    this.printLog(`${what}: ${code} ${message}`)
  }

  printLog(text: string): void {
    Log.d('AgoraHelper', text)
  }

  private logging(name: string): Hook {
    // `logging('onUserOffline')` called with 12 and 0 logs "onUserOffline 12 0".
    return (...args) => this.printLog([name, ...args].join(' '))
  }
}
