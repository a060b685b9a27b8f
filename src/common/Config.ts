import { Channel, ChannelFun } from '#common/ChannelFun'
import { commonHooks } from '#common/commonHooks'
import { PlatformID, SelectServerPlatformType } from '#common/define/Enums'
import { ShadowQualityType } from '#common/define/ShaderDefine'
import { hostBridge } from '#common/hostBridge'
import { serverAddress } from '#common/hosts'
import { settings } from '#common/settings'
import { app } from '#platform/engine/App'
import { globals } from '#platform/util/globals'

/** Kinds of login records. */
export enum SDK_TYPE {
  /** A browser with test accounts. */
  CHE_SHI = 0,
  QUILLO = 1,
  LUMOBOX = 2,
  LUMOBOXIOS = 3,
  KESTH5 = 4,
  VIVAZE = 5,
}

type Protos = Record<string, unknown>

/** How this run of the client is set up. */
export class Config {
  // --- channel, set by `initConfig`

  static channel: Channel = Channel.H5
  static sdkType: SDK_TYPE = SDK_TYPE.CHE_SHI
  static inited = false

  // --- game, servers, addresses

  static readonly gameID = 'Wispwold'
  static serverHost: string | undefined
  static serverPort: number | undefined
  /** Chosen by testers. Sent with the login if above 0. */
  static accountID = 0
  static uid = ''
  static pid = '-1'
  static pwd = ''
  /** '1' for the game's own gate, '-1' for one on a private network, or what a tester has entered. */
  static wss = '-1'
  static scoketType = '-1'
  static damBoardUrl = settings.damBoard
  static remoteResUrl = settings.bundles
  /** Address of text tables that replace the packed ones. */
  static remoteDataConfigUrl: string | undefined
  static clientProtos: Protos | undefined
  static serverProtos: Protos | undefined
  /** Certificate file for secure sockets of phones. */
  static nativeUrl: string | undefined

  // --- versions and devices

  /** Installed version of the resources; phones only. */
  static version = ''
  static readonly minAndroidAppCode = 8
  static readonly minIosAppVersion = '1.0.20'
  static readonly androidApkUrl = settings.androidApp
  static readonly androidMinAppDesc = '本次测试已结束\n感谢您的参与与建议'
  /** GiB. Android phones with this much memory or less don't cache closed modules. */
  static readonly minAndroidMemory = 3
  static useModuleCache = true
  /** ms */
  static readonly frameTimeForAsyncLoadBundleRes = 100
  static serverPlatformTypeOpened = false
  static readonly iosGameReview: boolean = false

  // --- drawing and input

  /** Suffix of the names of the shadow materials in use. */
  static readonly shadowQuality = ShadowQualityType.TEXTURE_SAMPLER
  static useWeatherEffect = false
  static useNormalMap = false
  static useInteractiveGrass = false
  static USE_ROOF = false
  /** Replaced by the player's own zoom when the settings are read. */
  static SCENE_SCALE_BASE = 1.1
  /** Degrees, the whole cone. */
  static flashlightAngle = 120
  static readonly useJoystick = true
  static joystickSensitivity = 0.01

  // --- battle and replays

  /** ms of one logic frame. */
  static readonly syncFrameTime = 34
  /** ms. With a ping below this, the own role turns without waiting for the server. */
  static readonly stablePingValue = 100
  /** When more server frames than this are waiting, a tick plays extra ones. */
  static readonly fastFowardFrameNum = 4
  static readonly fastTickTimes = 2
  static RECORD_PLAY_SPEED = 1
  static readonly RECORD_PLAY_SPEED_CFG = [1, 2, 4]
  /** 0 while a replay is paused. */
  static RECORD_PLAY_PAUSE = 1

  private static _serverPlatformType = SelectServerPlatformType.None

  /** Finds out channel and login kind. Phones ask their host; global variables of the page or host override the result. */
  static initConfig(callback?: () => void): void {
    if (Config.isAndroid) {
      Config.sdkType = askChannelSdk('getSdkType') ?? Config.sdkType
      Config.channel = askChannelSdk('getChannel') ?? Config.channel
    } else if (Config.isIOS) {
      Config.sdkType = SDK_TYPE.LUMOBOXIOS
      Config.channel = Channel.VADOVAVAVOD
    }
    Config.sdkType = globals.lookup<SDK_TYPE>('sdkType') || Config.sdkType
    Config.channel = globals.lookup<Channel>('channel') || Config.channel
    Config.inited = true
    callback?.()
  }

  /** The channel that the platform reports; a page's own value doesn't count here. */
  static getChannel(): Channel | undefined {
    if (Config.isAndroid) return askChannelSdk('getChannel')
    return app.os === 'ios' ? Channel.VADOVAVAVOD : undefined
  }

  static get displaySplash(): boolean {
    const channel = Config.getChannel()
    return channel === Channel.VUVEZEZA || channel === Channel.REVODE
  }

  static get remoteAppResUrl(): string {
    return settings.appResources || `${serverAddress('http')}/app_remote_assets/`
  }

  static get isIOS(): boolean {
    return app.isNative && app.os === 'ios'
  }

  static get isAndroid(): boolean {
    return app.isNative && app.os === 'android'
  }

  static get isPhone(): boolean {
    return app.isNative || app.isMobile
  }

  static get isLumoApp(): boolean {
    return isPlatform(PlatformID.LumoTarn)
  }

  static get isPindle(): boolean {
    return isPlatform(PlatformID.pindle)
  }

  static get isH5Web(): boolean {
    return app.isBrowser && Config.isLumoApp
  }

  static get isShowPlatOttar(): boolean {
    return Config.isLumoApp || Config.isPindle
  }

  /** Whether this is an Android app on a phone with at most `limit` GiB of memory. */
  static compareAndroidOrIosMemory(limit: number): boolean {
    const memory = Config.isAndroid ? hostBridge()?.memoryInGib() : undefined
    return memory !== undefined && memory <= limit
  }

  /** 0 for other browsers. */
  static getChromeVersion(): number {
    return Number(/Chrom(?:e|ium)\/(\d+)/.exec(app.ports.page?.userAgent ?? '')?.[1] ?? 0)
  }

  /** GiB; 0 in browsers. */
  static get minMemorySizeMaxFrame(): number {
    if (Config.isIOS) return commonHooks.memoryForMaxFrameRate('ios')
    return Config.isAndroid ? commonHooks.memoryForMaxFrameRate('android') : 0
  }

  /** `shadowQuality` never changes. Battles are only told to read the joystick's mode again. */
  static setShadowQuality(): void {
    commonHooks.joystickModeChanged()
  }

  /** Chosen by the player, in builds that offer the choice. */
  static get serverPlatformType(): SelectServerPlatformType {
    return Config.serverPlatformTypeOpened && app.isNative ? Config._serverPlatformType : SelectServerPlatformType.None
  }

  static set serverPlatformType(type: SelectServerPlatformType) {
    Config._serverPlatformType = type
  }

  static get shadowMapScale(): number {
    return commonHooks.fineShadowMapScale() ?? 0.15
  }
}

function askChannelSdk(method: 'getSdkType' | 'getChannel'): number | undefined {
  const answer = app.ports.host?.call('ChannelSDK', method, 'int')
  return typeof answer === 'number' ? answer : undefined
}

/** Before the channel has started there is no platform either. */
function isPlatform(id: PlatformID): boolean {
  return ChannelFun.getPid?.() === String(id)
}
