/*
 * Connects the game with the page around it, in both directions. The hooks call the page's global
 * `H5API`, while the page reaches the static methods through the published global `KestH5Main`.
 * Login needs no question to the page: `onLoginSucceed` reads the account from the address and
 * passes it to `SdkMain.acceptLogin`.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { browserName, RAW_PID } from '#app/channels/H5Main'
import type { ChannelHooks } from '#app/channels/sdk/SdkMain'
import { SdkMain } from '#app/channels/sdk/SdkMain'
import { Channel } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { app } from '#platform/engine/App'
import { globals } from '#platform/util/globals'
import { CONNECTING_FLAG } from '#session/login/loginRecords'

/** Functions that the partner's page provides for the game. */
interface H5API {
  logout(): void
  roleLogin(a: 0, b: 0, firstLogin: 0 | 1, c: '', d: 1, e: 0): void
  openPay(price: number, buyID: string, a: 0, mark: string): void
  bindingPhone(callback: (answer: { bindingStatus?: unknown }) => void): void
  isBindingPhone(callback: (answer: { isBinding: boolean }) => void): void
}

/**
 * Looked up at each call, so the page may define it after this module has loaded. If it is
 * missing, the hooks' `?.` turns the call into nothing, and a callback passed along is not called.
 */
const page = () => globals.lookup<H5API>('H5API')

/** A partner's web platform. The page's address contains the account, and the page handles payments and logouts. */
export class KestH5Main extends SdkMain {
  override start(): void {
    // These have to be set before `super.start()`, so that the start already finds them. `??=`
    // keeps any host that is not null or undefined, while `||=` also replaces a port of 0.
    Config.wss = '1'
    Config.serverHost ??= settings.gateHost
    Config.serverPort ||= settings.partnerGatePort
    super.start()
  }

  hooks(): ChannelHooks {
    const login = () => {
      FullViewLoading.closeLoading(CONNECTING_FLAG)
      KestH5Main.onLoginSucceed()
    }
    return {
      authAccount: (callback) => this.authAccount(callback, login),
      // The mark joins both ids: product 12 with purchase 345 gives '12_345'.
      openPay: (productID, price, buyID) => page()?.openPay(price, String(buyID), 0, `${productID}_${buyID}`),
      canLogout: () => true,
      logout: () => page()?.logout(),
      switchUser: () => page()?.logout(),
      loginFailed: () => page()?.logout(),
      getPid: () => '3',
      getPidRaw: () => RAW_PID[app.os] ?? '3',
      setOauthData: () => {},
      paySuc: () => {},
      queryExit: () => {},
      // The page expects a number, so `firstLogin` becomes 1 or 0. Missing user info counts as 0.
      onAuthResult: () => page()?.roleLogin(0, 0, GlobalValue.userInfo?.firstLogin ? 1 : 0, '', 1, 0),
      // Translates the page's answer into a code and a message: any truthy status gives code 0,
      // anything else code 1 with a text for the player.
      bindPhone: (callback) => page()?.bindingPhone(({ bindingStatus }) => (bindingStatus ? callback(0, '') : callback(1, '绑定失败'))),
      hasBindPhone: (callback) => page()?.isBindingPhone(({ isBinding }) => callback(isBinding)),
    }
  }

  // --- called by the page

  static onLoginSucceed(): void {
    // Is undefined when the game has no page. The login is then still passed on, without `uid` and
    // `name`.
    const address = app.ports.page
    SdkMain.acceptLogin({
      uid: address?.query('userId') ?? undefined,
      name: address?.query('userName') ?? undefined,
      sdkType: SDK_TYPE.KESTH5,
      // The servers check the partner's signature in it.
      ext: address?.search ?? '',
      deviceName: browserName(),
      deviceId: '',
      appName: 'h5',
    })
  }

  /** Does nothing, because the server sends the goods in a push. */
  static onPayResult(): void {}
}

ChannelAdapter.ChannelMap.set(Channel.KESTH5, KestH5Main)
globals.publish('KestH5Main', KestH5Main)
