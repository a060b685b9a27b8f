/*
 * Passes logins and payments to the iOS plugin, or simulates them when the client doesn't run on
 * iOS. A payment starts in `openPay`, which shows a loading view and starts a timer. The app
 * answers through `onPayResult`, which puts a successful transaction into `deliveries`, and
 * `paySuc` takes it out again. The timer and `deliveries` belong to the module, because hooks and
 * static callbacks share them.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { Deliveries } from '#app/channels/sdk/Deliveries'
import { genPayParam } from '#app/channels/sdk/payments'
import type { ChannelHooks } from '#app/channels/sdk/SdkMain'
import { SdkMain } from '#app/channels/sdk/SdkMain'
import { simulateLogin, simulatePayment } from '#app/channels/sdk/simulation'
import type { BuyId } from '#common/ChannelFun'
import { Channel } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { settings } from '#common/settings'
import { ios } from '#framework/host/calls'
import { FullViewLoading, LoadingViewType } from '#framework/load/FullViewLoading'
import { Toasts } from '#framework/ui/Toasts'
import { globals } from '#platform/util/globals'
import { SingleTimer } from '#session/SingleTimer'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'

/**
 * Key of the loading view. `isPaying` looks for this key, so closing the view also ends the paying
 * state.
 */
const PAYING = 'pay'
/** The store may wait for days, as for a parent's consent. */
const MAX_WAIT_MS = 60_000

/** Messages by the store's error code. All other codes mean success. */
const FAILURES: Record<number, (message: string) => string> = {
  1: (message) => `支付失败：${message}`,
  2: () => '取消支付',
  3: (message) => `无效的产品id:${message}`,
}

const deliveries = new Deliveries()
const waiting = new SingleTimer()

/** The game box's app for iOS. After a payment in the store, the client has to send the transaction to the server. */
export class LumoIOSMain extends SdkMain {
  hooks(): ChannelHooks {
    const { uid, name, state } = settings.testAccounts.ios
    const login = () => callSdkOrSimulate('Login', () => simulateLogin(() => LumoIOSMain.onLoginSucceed(uid, name, state)))
    return {
      authAccount: (callback) => this.authAccount(callback, login),
      canLogout: () => true,
      logout: () => {
        callSdkOrSimulate('LoginOut', SdkMain.onLogout)
        // On iOS the game refreshes itself right after the request. Elsewhere the simulation has
        // already called `SdkMain.onLogout`.
        if (Config.isIOS) GlobalValue.refreshGame()
      },
      switchUser: () => callSdkOrSimulate('SwitchUser', SdkMain.onSwitchUser),
      openPay: (productID, price, buyID) => {
        // `productId` comes after the spread, so the store's id replaces the game's own. If the
        // table has none, the value is undefined and `JSON.stringify` leaves the key out.
        const order = { ...genPayParam(productID, price, buyID), productId: ShopRMBConfig.inst.getTypeData(productID)?.iosProductId }
        FullViewLoading.showLoading(PAYING, '正在支付', LoadingViewType.TINY)
        // The timeout only takes the loading view away. A result that arrives later is still
        // handled in full by `onPayResult`.
        waiting.set(MAX_WAIT_MS, stopWaiting)
        // The colon is part of the selector: Objective-C writes it for a method with one argument,
        // here the order as JSON. 'Login' has no argument and so no colon.
        callSdkOrSimulate('pay:', () => simulatePayment(() => LumoIOSMain.onPayResult(0, '', '', buyID)), JSON.stringify(order))
      },
      paySuc: (_productID, _price, buyID) => {
        stopWaiting()
        deliveries.remove(buyID)
      },
      isPaying: () => FullViewLoading.getLoadItemData(PAYING) !== undefined,
      onAuthResult: () => deliveries.resume(),
      getPid: () => '2',
      getPidRaw: () => '2',
      setOauthData: () => {},
      queryExit: () => {},
    }
  }

  /** The SDK may also log in without a request. */
  static onLoginSucceed(uid: string, name: string, state: string): void {
    SdkMain.acceptLogin({ uid, name, state, sdkType: SDK_TYPE.LUMOBOXIOS, deviceName: '', appName: 'ios' })
  }

  static onPayResult(code: number, message: string, transactionId: string, buyID: BuyId): void {
    stopWaiting()
    // Code 2 gives '取消支付', and nothing is added to `deliveries`. Code 0 has no entry, so `failure`
    // is undefined, the transaction is added and the success text is shown.
    const failure = FAILURES[code]?.(message)
    if (!failure) deliveries.add(transactionId, buyID)
    Toasts.show(failure ?? '支付成功')
  }
}

/**
 * Called by the timeout, by `onPayResult` and by `paySuc`, so it may run more than once for one
 * payment.
 */
function stopWaiting(): void {
  waiting.cancel()
  FullViewLoading.closeLoading(PAYING)
}

/**
 * `texts` go only to the plugin. A simulation has to bring its own values in its closure, as
 * `openPay` does with `buyID`.
 */
function callSdkOrSimulate(selector: string, simulate: () => void, ...texts: string[]): void {
  if (Config.isIOS) ios('ZKIOSPlugin', selector, 'void', ...texts)
  else simulate()
}

ChannelAdapter.ChannelMap.set(Channel.VADOVAVAVOD, LumoIOSMain)
globals.publish('LumoIOSMain', LumoIOSMain)
