/*
 * Gathers the calls to the phone's app and the app's calls back into one class and publishes it
 * under a global name. Device, network, sharing and voice functions come from their own modules
 * and are only attached here; permissions go to one shared object. Calls to the app go through
 * `android` and `ios`, and replies that come later arrive at separate static methods. The forced
 * network path works that way: a request leaves `curForceNetType` alone, and the app's
 * confirmation changes it.
 */
import { Config } from '#common/Config'
import { ForceNetType } from '#common/define/Enums'
import type { HostBridge } from '#common/hostBridge'
import { Log } from '#common/Log'
import { android, ios } from '#framework/host/calls'
import * as device from '#framework/host/device'
import { hostHooks } from '#framework/host/hostHooks'
import * as network from '#framework/host/network'
import { Permissions } from '#framework/host/Permissions'
import * as sharing from '#framework/host/sharing'
import { TXAudioHelper } from '#framework/host/TXAudioHelper'
import * as voice from '#framework/host/voice'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { globals } from '#platform/util/globals'

/**
 * The Android class behind all the `live` methods below; they have no iOS counterpart here.
 */
const LIVE_VIDEO = 'service/ServiceTXLive'

/**
 * One object for the whole client: requests and answers come in by different static methods but
 * must meet in the same waiting list.
 */
const permissions = new Permissions()

/** All calls between the client and the phone's app around it. The app calls static members of this class by their names. */
export class OpenTarnApi {
  // --- the device

  static readonly getAppVersion = device.getAppVersion
  /**
   * These members are plain references, read once when the class is set up. Replacing a function
   * in its module later would not change them here.
   */
  static readonly getApkVersion = device.getApkVersion
  static readonly getEquipmentInfo = device.getEquipmentInfo
  static readonly getPackageName = device.getPackageName
  static readonly getMemoryInfo = device.getMemoryInfo
  static readonly memoryInGib = device.memoryInGib
  static readonly getBatteryStatusInfo = device.getBatteryStatusInfo
  static readonly getExternalFilesDir = device.getExternalFilesDir
  static readonly getAppPackages = device.getAppPackages
  static readonly isEmulator = device.isEmulator

  static enableMultiTouch(on: boolean): void {
    android('AppActivity', 'enableMultiTouch', 'void', on)
  }

  static openURL(address: string): void {
    app.openUrl(address)
  }

  static openUserCenter(): void {
    ios('ZKIOSPlugin', 'userCenter', 'void')
  }

  /**
   * Called from the app's side; it is only logged.
   */
  static userCenterClose(): void {
    Log.i('OpenTarnApi', 'userCenterClose')
  }

  static debugCallIos(selector = 'debugToJs'): void {
    ios('ZKIOSPlugin', selector, 'void')
  }

  static debugIosCall(text: string): void {
    Log.i('OpenTarnApi', 'debugIosCall', text)
  }

  // --- permissions

  /** A permission is being asked for. This puts the app into the background for a moment, which must not count as leaving the game. */
  static get requestPermissioning(): boolean {
    // Stays true for a second after the answer, because the app returns to the foreground a little
    // later than the answer comes.
    return permissions.asking
  }

  static checkPermission(permission: string): boolean {
    return permissions.check(permission)
  }

  /**
   * Where the system isn't Android, the callback gets true before this method returns. On Android
   * it waits for `onRequestPermissionsResult`.
   */
  static requestPermission(permission: string, callback: (granted: boolean) => void): void {
    permissions.request(permission, callback)
  }

  /**
   * Answers with a request code other than the client's own are ignored.
   */
  static onRequestPermissionsResult(requestCode: number, granted: boolean): void {
    permissions.answer(requestCode, granted)
  }

  // --- where the player is

  /** "GPS_error" from an iPhone that can't find its position. */
  static locationListener(): string | undefined {
    android('GPSUtils', 'locationListener', 'void')
    // `?.` keeps a missing reply undefined; `String` would turn it into the text "null" or
    // "undefined".
    return ios('MoLocationManager', 'locationListener', 'text')?.toString()
  }

  static GPSRemoveListener(): void {
    android('GPSUtils', 'removeListener', 'void')
    ios('MoLocationManager', 'stop', 'void')
  }

  /**
   * Only Android's reply is returned. The iPhone is merely told to look for the position.
   */
  static getProvince(): string | undefined {
    ios('MoLocationManager', 'getLocation', 'void')
    return android('GPSUtils', 'getProvince', 'text')?.toString()
  }

  /**
   * One position is enough, so listening stops as soon as it has been handed to the hook.
   */
  static GPSRefresh(latitude: number, longitude: number): void {
    hostHooks.setLocation(latitude, longitude)
    OpenTarnApi.GPSRemoveListener()
  }

  // --- the network

  static readonly getNetworkType = network.getNetworkType
  static readonly webGetNetworkType = network.webGetNetworkType
  /**
   * `ping` and `pingAsync` send; `onPing` and `iosPing` take the replies and find the waiting
   * request by its number.
   */
  static readonly ping = network.ping
  static readonly pingAsync = network.pingAsync
  static readonly cancelAllPings = network.cancelAllPings
  static readonly onPing = network.onPing
  static readonly iosPing = network.iosPing

  /** Only the host's confirmations change it. */
  static curForceNetType = ForceNetType.none
  static isHarmony: boolean | undefined

  /**
   * Only logs. The results of pings come in by `iosPing`.
   */
  static iosPingCb(host: string, value: unknown): void {
    Log.i('OpenTarnApi', 'iosPingCb', host, value)
  }

  static getIsHarmony(): boolean {
    // `??=` asks once and then keeps the reply. A false is kept too, since only null and undefined
    // are asked for again.
    OpenTarnApi.isHarmony ??= Boolean(android('NetUtils', 'isHarmony', 'bool'))
    return OpenTarnApi.isHarmony
  }

  /** Mobile data and Wi-Fi are both on. */
  static getAllNetEnabled(): boolean {
    return Boolean(android('NetUtils', 'getAllNetEnabled', 'bool'))
  }

  /** Starts the host's network booster; false where there is none. */
  static HSSdkStart(): boolean {
    android('HSSdkAdapter', 'start', 'void')
    return Config.isAndroid
  }

  /** New connections go this way, whatever else is on. */
  static forceSendRequestNet(path: ForceNetType): void {
    // Asking for the path that is already confirmed sends nothing. Before the confirmation a
    // repeated request does reach the app.
    if (path !== OpenTarnApi.curForceNetType) android('NetUtils', 'forceSendRequestNet', 'void', path)
  }

  /**
   * Does nothing while no path is forced. `curForceNetType` stays as it is until the app reports
   * back through `unregisterNetworkCallback`.
   */
  static restforceSendRequest(): void {
    if (OpenTarnApi.curForceNetType !== ForceNetType.none) android('NetUtils', 'restforceSendRequest', 'void')
  }

  /**
   * The app confirms the path. The battle's second connection is opened only now, because new
   * connections take the forced path only from here on. Without a connected battle just the path
   * is stored.
   */
  static forceSendRequestNetCB(path: ForceNetType): void {
    OpenTarnApi.curForceNetType = path
    const battle = CMD.instance.getBattlePomelo()
    if (battle?.isConnected()) battle.createMustScoket()
  }

  /**
   * The app reports that the path is no longer forced. This only updates the record and sends
   * nothing.
   */
  static unregisterNetworkCallback(): void {
    OpenTarnApi.curForceNetType = ForceNetType.none
  }

  // --- sharing and live video

  static readonly INVITE_CD_TIME = sharing.INVITE_CD_TIME
  static readonly shareImage = sharing.shareImage
  static readonly share = sharing.share
  static readonly shareScreenShot = sharing.shareScreenShot
  static readonly encodePars = sharing.encodePars
  static readonly decodePars = sharing.decodePars
  static readonly inviteFromSociety = sharing.inviteFromSociety

  static liveStartPush(address: string): void {
    android(LIVE_VIDEO, 'startPush', 'void', address)
  }

  static liveStopPush(): void {
    android(LIVE_VIDEO, 'stopPush', 'void')
  }

  static livePauseVideo(): void {
    android(LIVE_VIDEO, 'pauseVideo', 'void')
  }

  static liveResumeVideo(): void {
    android(LIVE_VIDEO, 'resumeVideo', 'void')
  }

  static liveEnter(address: string): void {
    android(LIVE_VIDEO, 'playVideo', 'void', address)
  }

  // --- voice

  static readonly txAudio = voice.txAudio
  static readonly init = voice.init
  static readonly onLogin = voice.onLogin
  static readonly onLogout = voice.onLogout
  static readonly joinChannel = voice.joinChannel
  static readonly leaveChannel = voice.leaveChannel
  static readonly IsRoomEntered = voice.IsRoomEntered
  static readonly muteAllRemoteAudio = voice.muteAllRemoteAudio
  static readonly muteRemoteAudioStream = voice.muteRemoteAudioStream
  static readonly muteLocalAudio = voice.muteLocalAudio
  static readonly enableSpeaker = voice.enableSpeaker
  static readonly enableAudio = voice.enableAudio
  static readonly getRecvStreamLevel = voice.getRecvStreamLevel
  static readonly speechToText = voice.speechToText
  static readonly speechToTextStart = voice.speechToTextStart
  static readonly speechToTextCancel = voice.speechToTextCancel
  static readonly speechToTextFinish = voice.speechToTextFinish
  static readonly webUserMedia = voice.webUserMedia
  static readonly browserTips = voice.browserTips
  /**
   * These can be taken out of their class because they name `TXAudioHelper` instead of using
   * `this`. They share its record of who paused the music.
   */
  static readonly pauseMusic = TXAudioHelper.pauseMusic
  static readonly resumeMusic = TXAudioHelper.resumeMusic
}

// Runs when the module loads, so the app can find the class by name afterwards. `satisfies` lets
// the compiler check the members that the app relies on without narrowing the class to that
// interface.
globals.publish('OpenTarnApi', OpenTarnApi satisfies HostBridge)
