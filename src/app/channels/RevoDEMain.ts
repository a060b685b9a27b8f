/*
 * Translates the game's login, payment and role events into calls of the partner's Android SDK,
 * and simulates login, logout and payment elsewhere. Requests go out through the hooks, and
 * answers come back to static methods by way of the published global `RevoDEMain`. State is
 * therefore static: the account data from `setOauthData` goes into each later order, and the last
 * order waits for its result. `getQLInfo` supplies the ids for `getPid` and `getPidRaw`.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { genPayParam } from '#app/channels/sdk/payments'
import type { ChannelHooks } from '#app/channels/sdk/SdkMain'
import { androidDevice, SdkMain } from '#app/channels/sdk/SdkMain'
import { sendPayTestNotice, simulateLogin, simulatePayment } from '#app/channels/sdk/simulation'
import type { BuyId } from '#common/ChannelFun'
import { Channel } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { MoneyName, MoneyType } from '#common/define/Enums'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { parseJson } from '#common/parseJson'
import { settings } from '#common/settings'
import { android } from '#framework/host/calls'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MICROPHONE } from '#framework/host/Permissions'
import { Toasts } from '#framework/ui/Toasts'
import { globals } from '#platform/util/globals'

/** The partner's data about the app's store and the device. Only the ids are used. */
type QLInfo = Record<string, string | undefined>
/**
 * Derived from `productOf`, so a field added there is known here as well.
 */
type RevoDEProduct = ReturnType<typeof productOf>

interface OauthData {
  content?: { uid?: string }
}

const SDK = 'QLSDK'
/** The partner's reports need a server and a level. The game has only one server and no levels. */
const SERVER_ID = '1'
/**
 * Sent as text, like the server's id, in orders and in role reports.
 */
const LEVEL = '1'
/** Payment errors for which the SDK has shown a message itself. */
const SHOWN_FAILURES = /3001|2199|1000/

/**
 * `getQLInfo` returns this when not on Android, so `getPid` then gives '0'.
 */
const TEST_INFO: QLInfo = {
  qlpid: '0',
  qlpidraw: '0',
  qlptag: '',
  qlptagraw: '',
  sychannel: 'test',
  qlchannel: 'testchannel',
  cid: 'testcid',
  deviceId: 'testdevice',
  deviceName: 'pc',
  deviceType: 'pctype',
  qlgid: 'gid',
  channelType: 'channeltype',
}

/** The Android app that a partner publishes with its own SDK. */
export class RevoDEMain extends SdkMain {
  /** The gate's data about the account. */
  private static oauthData: OauthData | undefined
  private static qlInfo: QLInfo | undefined
  /**
   * Remembered because `onPayResult` is told only a code and a message, not which order they
   * belong to.
   */
  private static lastPayParam: RevoDEProduct | null = null
  private static packName = ''

  hooks(): ChannelHooks {
    const { uid, name, ext } = settings.testAccounts.partner
    return {
      authAccount: (callback) => {
        // The answer comes later in `onLoginSucceed`, which accepts a login only if this callback
        // is set. So it has to be stored before the SDK is called.
        SdkMain.completeCallback = callback
        callSdkOrSimulate('login', () => simulateLogin(() => RevoDEMain.onLoginSucceed(uid, name, ext)))
      },
      // On Android the SDK decides whether it can switch accounts. Elsewhere the answer is true
      // without asking it.
      canLogout: () => !Config.isAndroid || Boolean(android(SDK, 'hasSwitchUserApi', 'bool')),
      logout: () => callSdkOrSimulate('logout', SdkMain.onLogout),
      switchUser: () => callSdkOrSimulate('switchUser', SdkMain.onSwitchUser),
      openPay: (productID, price, buyID) => {
        // Stored before the payment starts, because the result handler reads it.
        RevoDEMain.lastPayParam = productOf(productID, price, buyID, RevoDEMain.oauthData)
        callSdkOrSimulate('pay', () => simulatePayment(() => RevoDEMain.onPayResult(0)), JSON.stringify(RevoDEMain.lastPayParam))
      },
      paySuc: (productID, price) => callSdk('logPaySucc', JSON.stringify(productOf(productID, price, 0, RevoDEMain.oauthData))),
      getPid: () => String(RevoDEMain.getQLInfo().qlpid ?? ''),
      getPidRaw: () => String(RevoDEMain.getQLInfo().qlpidraw ?? ''),
      setOauthData: RevoDEMain.setOauthData,
      getOauthData: () => RevoDEMain.oauthData,
      queryExit: () => callSdk('showExitDialog'),
      onAuthResult: reportRole,
      vqStatLogCustomEvent: RevoDEMain.vqStatLogCustomEvent,
    }
  }

  /** Isn't stored without ids, because the SDK returns none until it has started. */
  static getQLInfo(): QLInfo {
    if (!Config.isAndroid) return TEST_INFO
    // A stored answer saves the call to the SDK. An answer that yields null or undefined becomes
    // an empty object, so that callers can read fields from it without a check.
    const info = RevoDEMain.qlInfo ?? parseJson<QLInfo>(android(SDK, 'getQLInfo', 'text')) ?? {}
    if (info.qlpid) RevoDEMain.qlInfo = info
    else Log.e('RevoDEMain', 'the SDK tells no qlpid')
    return info
  }

  static setOauthData(text: string): void {
    // An empty text leaves the earlier account data in place.
    if (!text) return
    // Parsed before the reports, because the second one needs the `uid`. The SDK itself gets the
    // text unchanged. For {"content":{"uid":"u7"}} the login report says 'u7'.
    RevoDEMain.oauthData = parseJson(text)
    callSdk('setOauthData', text)
    callSdk('logLoginFinish', String(RevoDEMain.oauthData?.content?.uid ?? ''))
  }

  /** Only for the partner's own edition. The partner also publishes the app in other stores, where events aren't counted. */
  static vqStatLogCustomEvent(event: string, data?: object): void {
    // `||=` keeps the name once there is one, and asks again as long as it is empty.
    RevoDEMain.packName ||= OpenTarnApi.getPackageName()
    if (RevoDEMain.packName === settings.partnerPackage) callSdk('vqStatLogCustomEvent', event, data ? JSON.stringify(data) : '')
  }

  /**
   * True means that the game shows no message of its own. That holds for a missing message and for
   * one that contains a listed code anywhere: 'error 2199' gives true, 'timeout' gives false.
   */
  static checkErrMsg(message?: string | null): boolean {
    return message === undefined || message === null || SHOWN_FAILURES.test(message)
  }

  // --- called by the Android app

  static onInitSuccess(): void {
    Log.i('RevoDEMain', 'onInitSuccess')
  }

  static onLoginSucceed(uid: string, name: string, ext: string): void {
    // Counted before the check below, so a login that comes without a waiting callback is counted
    // too, though it isn't accepted.
    RevoDEMain.vqStatLogCustomEvent(QLLogCustomEventEnum.login_account)
    if (SdkMain.completeCallback) SdkMain.acceptLogin({ uid, name, ext, sdkType: SDK_TYPE.QUILLO, ...androidDevice() })
  }

  static onPayResult(code: number, message?: string | null): void {
    const order = RevoDEMain.lastPayParam
    // Away from Android no SDK takes the payment, so a test notice with the order's `callbackInfo`
    // is sent instead. A result without an earlier `openPay` has no order and sends none.
    if (order && !Config.isAndroid) sendPayTestNotice(order.uid ?? '', order.price, order.callbackInfo)
    // Code 0 always shows the success text. Code 5 with 'timeout' shows the failure text, but code
    // 5 without a message shows nothing.
    if (code === 0) Toasts.show('支付成功')
    else if (!RevoDEMain.checkErrMsg(message)) Toasts.show('支付失败')
  }

  static qlRequestPermissionResult(code: string, _message: string, permission: string): void {
    // `String` lets both the number 0 and the text '0' count as granted. Other permissions are not
    // reported.
    if (String(code) === '0' && permission === MICROPHONE) RevoDEMain.vqStatLogCustomEvent(QLLogCustomEventEnum.mic_permissions)
  }

  static LogCustomEventResult(code: string, message: string, event: string): void {
    Log.i('RevoDEMain', 'LogCustomEventResult', event, code, message)
  }
}

/**
 * Drops the return value. Calls that need an answer, such as `getQLInfo`, use `android` directly
 * with 'text' or 'bool'.
 */
function callSdk(method: string, ...texts: string[]): void {
  android(SDK, method, 'void', ...texts)
}

/**
 * `texts` are unused in a simulation, whose closure has to hold what it needs.
 */
function callSdkOrSimulate(method: string, simulate: () => void, ...texts: string[]): void {
  if (Config.isAndroid) callSdk(method, ...texts)
  else simulate()
}

/**
 * Renames the fields of `genPayParam` to those of the partner, with `mark` as `callbackInfo`.
 * Before `setOauthData` has run, `uid` is undefined and `JSON.stringify` leaves it out. The role's
 * name and id are read at the moment of the call, so `userInfo` must be there.
 */
function productOf(productID: number, price: number, buyID: BuyId, account: OauthData | undefined) {
  const order = genPayParam(productID, price, buyID)
  const { userName, userID } = GlobalValue.userInfo
  return {
    productId: order.productId,
    uid: account?.content?.uid,
    productName: order.productName,
    productDesc: order.productName,
    price: order.price,
    productCount: '1',
    rate: 10,
    coinName: MoneyName[MoneyType.emoney],
    callbackInfo: order.mark,
    serverId: SERVER_ID,
    roleName: userName,
    roleId: userID,
    level: LEVEL,
  }
}

function reportRole(): void {
  const { userName, userID, firstLogin } = GlobalValue.userInfo
  // Reports in the order of a player's path: server chosen, role created on a first login, game
  // entered. Arguments count by position, and the order differs: here the level comes first, while
  // `logEnterGame` has it third.
  callSdk('logSelectServer', LEVEL, userName, SERVER_ID)
  if (firstLogin) callSdk('logCreateRole', String(userID), userName, SERVER_ID, settings.partnerServerName)
  callSdk('logEnterGame', String(userID), userName, LEVEL, SERVER_ID, settings.partnerServerName)
}

ChannelAdapter.ChannelMap.set(Channel.REVODE, RevoDEMain)
// The Android app finds the static callbacks under this name, so the name and the methods' names
// have to stay as the app calls them.
globals.publish('RevoDEMain', RevoDEMain)
