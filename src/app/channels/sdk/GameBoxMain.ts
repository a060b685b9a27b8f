import type { PayParam } from '#app/channels/sdk/payments'
import { genPayParam } from '#app/channels/sdk/payments'
import type { ChannelHooks } from '#app/channels/sdk/SdkMain'
import { SdkMain } from '#app/channels/sdk/SdkMain'
import { sendPayTestNotice, simulateLogin, simulatePayment } from '#app/channels/sdk/simulation'
import { CallBackVo } from '#common/CallBackVo'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { AlertBtnType } from '#common/define/Enums'
import { settings } from '#common/settings'
import { android } from '#framework/host/calls'
import { createAlert, showNoMoreAlerts } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { app } from '#platform/engine/App'
import { audio } from '#platform/engine/audio'

/** The SDK's code for a player who may not play now. */
const MUST_QUIT = 24

/** Login and payments of the two Android apps that use the game box's SDK. */
export abstract class GameBoxMain extends SdkMain {
  protected static lastPayParam: PayParam | null = null
  /** The client has requested a logout, which the SDK will report. */
  private static logouting = false

  /** `sdk`: the class of the Android app that is called. `callbacks`: the class whose static functions it calls in return. */
  protected abstract readonly sdk: string
  protected abstract readonly callbacks: { onLoginSucceed(uid: string, name: string, state: string): void; onPayResult(code: number): void }

  hooks(): ChannelHooks {
    const { uid, name, state } = settings.testAccounts.gameBox
    const login = () => this.callSdkOrSimulate('login', () => simulateLogin(() => this.callbacks.onLoginSucceed(uid, name, state)))
    return {
      authAccount: (callback) => this.authAccount(callback, login),
      canLogout: () => true,
      logout: () => {
        GameBoxMain.logouting = true
        this.callSdkOrSimulate('logout', () => GameBoxMain.onLogout(true))
      },
      switchUser: () => this.callSdkOrSimulate('switchUser', SdkMain.onSwitchUser),
      openPay: (productID, price, buyID) => {
        GameBoxMain.lastPayParam = genPayParam(productID, price, buyID)
        this.callSdkOrSimulate('pay', () => simulatePayment(() => this.callbacks.onPayResult(0)), JSON.stringify(GameBoxMain.lastPayParam))
      },
      paySuc: (productID, price) => android(this.sdk, 'logPaySucc', 'void', JSON.stringify(genPayParam(productID, price, 0))),
      getPid: () => '176',
      setOauthData: () => {},
    }
  }

  private callSdkOrSimulate(method: string, simulate: () => void, ...texts: string[]): void {
    if (Config.isAndroid) android(this.sdk, method, 'void', ...texts)
    else simulate()
  }

  static override onLoginFailed(code?: string | number): void {
    if (!SdkMain.completeCallback) return
    SdkMain.onLoginFailed()
    if (Number(code) !== MUST_QUIT) return
    audio.stopAll()
    app.exit()
  }

  /** An unexpected logout means that somebody has logged in with the account on another device. */
  static override onLogout(expected = false): void {
    const isExpected = expected || GameBoxMain.logouting || !ChannelFun.connectorEntryParam
    GameBoxMain.logouting = false
    if (isExpected) {
      SdkMain.onLogout()
      return
    }
    createAlert('你的账号已在异地登录\n请检查后重新登录', AlertBtnType.SURE, new CallBackVo(SdkMain.onLogout), { asWindow: false, untracked: true })
    // Alerts about the lost connection would cover this last message.
    showNoMoreAlerts()
  }

  /** Only shows the result. The server sends the goods in a push. */
  static onPayResult(code: number, message = ''): void {
    const order = GameBoxMain.lastPayParam
    if (order && !Config.isAndroid) sendPayTestNotice(order.uid, order.price, order.mark)
    Toasts.show(code === 0 ? '支付成功' : `支付失败：${message}`)
  }
}
