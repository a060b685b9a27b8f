import { ChannelAdapter } from '#app/ChannelAdapter'
import { browserName } from '#app/channels/H5Main'
import { Main } from '#app/Main'
import { Channel, ChannelFun } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { app } from '#platform/engine/App'
import { globals } from '#platform/util/globals'

/** What the partner's page offers to the game in it. */
interface H5API {
  logout(): void
  roleLogin(a: 0, b: 0, firstLogin: 0 | 1, c: '', d: 1, e: 0): void
  openPay(price: number, buyID: string, a: 0, mark: string): void
  bindingPhone(callback: (answer: { bindingStatus?: unknown }) => void): void
  isBindingPhone(callback: (answer: { isBinding: boolean }) => void): void
}

const RAW_PID: Record<string, string> = { android: '1', ios: '2' }

const page = () => globals.lookup<H5API>('H5API')

/** The partner's web platform: the page's address says who plays, the page itself does the rest. */
export class KestH5Main extends Main {
  private static completeCallback: ((success: boolean) => void) | null = null

  override start(): void {
    Config.serverHost ??= settings.gateHost
    Config.serverPort ||= settings.partnerGatePort
    super.start()
    Object.assign(ChannelFun, {
      authAccount: (callback) => {
        KestH5Main.completeCallback = callback
        if (ChannelFun.connectorEntryParam?.ext) {
          callback(true)
          return
        }
        FullViewLoading.closeLoading('connect_server')
        KestH5Main.onLoginSucceed()
      },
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
      onAuthResult: () => page()?.roleLogin(0, 0, GlobalValue.userInfo?.firstLogin ? 1 : 0, '', 1, 0),
      bindPhone: (callback) => page()?.bindingPhone(({ bindingStatus }) => (bindingStatus ? callback(0, '') : callback(1, '绑定失败'))),
      hasBindPhone: (callback) => page()?.isBindingPhone(({ isBinding }) => callback(isBinding)),
    } satisfies Partial<typeof ChannelFun>)
  }

  // --- the page calls these

  static onLoginSucceed(): void {
    const address = app.ports.page
    ChannelFun.connectorEntryParam = {
      debug_type: 1,
      gameID: Config.gameID,
      uid: address?.query('userId') ?? undefined,
      name: address?.query('userName') ?? undefined,
      sdkType: SDK_TYPE.KESTH5,
      // The servers check the partner's signature in it.
      ext: address?.search ?? '',
      deviceName: browserName(),
      deviceId: '',
      appName: 'h5',
    }
    KestH5Main.completeCallback?.(true)
  }

  static onSwitchUser(): void {
    MVCMgr.facade.sendNotification(MainNotes.USER_LOGOUT)
  }

  static onLoginFailed(): void {
    ChannelFun.connectorEntryParam = undefined
    KestH5Main.completeCallback?.(false)
  }

  static onLogout(): void {
    ChannelFun.connectorEntryParam = undefined
    MVCMgr.facade.sendNotification(MainNotes.USER_LOGOUT)
  }

  static onPayResult(): void {}
}

ChannelAdapter.ChannelMap.set(Channel.KESTH5, KestH5Main)
globals.publish('KestH5Main', KestH5Main)
