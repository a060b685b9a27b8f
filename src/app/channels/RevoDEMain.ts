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
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { globals } from '#platform/util/globals'

/** The store that the partner has put this app into, and the device; only the ids are used. */
type QLInfo = Record<string, string | undefined>
type RevoDEProduct = ReturnType<typeof productOf>

interface OauthData {
  content?: { uid?: string }
}

const SDK = 'QLSDK'
/** The game has one server and no levels, but the partner's reports want both. */
const SERVER_ID = '1'
const LEVEL = '1'
/** Failures of a payment that the SDK has shown itself. */
const SHOWN_FAILURES = /3001|2199|1000/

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
  /** The gate's word on the account. */
  private static oauthData: OauthData | undefined
  private static qlInfo: QLInfo | undefined
  private static lastPayParam: RevoDEProduct | null = null
  private static packName = ''

  hooks(): ChannelHooks {
    const { uid, name, ext } = settings.testAccounts.partner
    return {
      authAccount: (callback) => {
        SdkMain.completeCallback = callback
        ask('login', () => simulateLogin(() => RevoDEMain.onLoginSucceed(uid, name, ext)))
      },
      canLogout: () => !Config.isAndroid || Boolean(android(SDK, 'hasSwitchUserApi', 'bool')),
      logout: () => ask('logout', SdkMain.onLogout),
      switchUser: () => ask('switchUser', SdkMain.onSwitchUser),
      openPay: (productID, price, buyID) => {
        RevoDEMain.lastPayParam = productOf(productID, price, buyID, RevoDEMain.oauthData)
        ask('pay', () => simulatePayment(() => RevoDEMain.onPayResult(0)), JSON.stringify(RevoDEMain.lastPayParam))
      },
      paySuc: (productID, price) => tell('logPaySucc', JSON.stringify(productOf(productID, price, 0, RevoDEMain.oauthData))),
      getPid: () => String(RevoDEMain.getQLInfo().qlpid ?? ''),
      getPidRaw: () => String(RevoDEMain.getQLInfo().qlpidraw ?? ''),
      setOauthData: RevoDEMain.setOauthData,
      getOauthData: () => RevoDEMain.oauthData,
      queryExit: () => tell('showExitDialog'),
      onAuthResult: reportRole,
      vqStatLogCustomEvent: RevoDEMain.vqStatLogCustomEvent,
    }
  }

  /** An SDK that hasn't started yet answers without ids, so it is asked again. */
  static getQLInfo(): QLInfo {
    if (!Config.isAndroid) return TEST_INFO
    const info = RevoDEMain.qlInfo ?? parseJson<QLInfo>(android(SDK, 'getQLInfo', 'text')) ?? {}
    if (info.qlpid) RevoDEMain.qlInfo = info
    else Log.e('RevoDEMain', 'the SDK tells no qlpid')
    return info
  }

  static setOauthData(text: string): void {
    if (!text) return
    RevoDEMain.oauthData = parseJson(text)
    tell('setOauthData', text)
    tell('logLoginFinish', String(RevoDEMain.oauthData?.content?.uid ?? ''))
  }

  /** The partner repacks the app for other stores; only its own edition counts events. */
  static vqStatLogCustomEvent(event: string, data?: object): void {
    RevoDEMain.packName ||= OpenTarnApi.getPackageName()
    if (RevoDEMain.packName === settings.partnerPackage) tell('vqStatLogCustomEvent', event, data ? JSON.stringify(data) : '')
  }

  static checkErrMsg(message?: string | null): boolean {
    return message === undefined || message === null || SHOWN_FAILURES.test(message)
  }

  // --- the host calls these

  static onInitSuccess(): void {
    Log.i('RevoDEMain', 'onInitSuccess')
  }

  static onLoginSucceed(uid: string, name: string, ext: string): void {
    RevoDEMain.vqStatLogCustomEvent(QLLogCustomEventEnum.login_account)
    if (SdkMain.completeCallback) SdkMain.acceptLogin({ uid, name, ext, sdkType: SDK_TYPE.QUILLO, ...androidDevice() })
  }

  static onPayResult(code: number, message?: string | null): void {
    const order = RevoDEMain.lastPayParam
    if (order && !Config.isAndroid) sendPayTestNotice(order.uid ?? '', order.price, order.callbackInfo)
    if (code === 0) GameTextTipsMgr.getInstance().createBlack('支付成功')
    else if (!RevoDEMain.checkErrMsg(message)) GameTextTipsMgr.getInstance().createBlack('支付失败')
  }

  static qlRequestPermissionResult(code: string, _message: string, permission: string): void {
    if (String(code) === '0' && permission === MICROPHONE) RevoDEMain.vqStatLogCustomEvent(QLLogCustomEventEnum.mic_permissions)
  }

  static LogCustomEventResult(code: string, message: string, event: string): void {
    Log.i('RevoDEMain', 'LogCustomEventResult', event, code, message)
  }
}

function tell(method: string, ...texts: string[]): void {
  android(SDK, method, 'void', ...texts)
}

function ask(method: string, simulate: () => void, ...texts: string[]): void {
  if (Config.isAndroid) tell(method, ...texts)
  else simulate()
}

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
  tell('logSelectServer', LEVEL, userName, SERVER_ID)
  if (firstLogin) tell('logCreateRole', String(userID), userName, SERVER_ID, settings.partnerServerName)
  tell('logEnterGame', String(userID), userName, LEVEL, SERVER_ID, settings.partnerServerName)
}

ChannelAdapter.ChannelMap.set(Channel.REVODE, RevoDEMain)
globals.publish('RevoDEMain', RevoDEMain)
