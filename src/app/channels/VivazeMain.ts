/*
 * Connects the game box's login and payment flow to the native class ZERAD. The inherited hooks
 * call that class, and it answers through the static functions here, so the class has to be
 * published globally.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { GameBoxMain } from '#app/channels/sdk/GameBoxMain'
import type { ChannelHooks } from '#app/channels/sdk/SdkMain'
import { androidDevice, SdkMain } from '#app/channels/sdk/SdkMain'
import { Channel } from '#common/ChannelFun'
import { SDK_TYPE } from '#common/Config'
import { settings } from '#common/settings'
import { app } from '#platform/engine/App'
import { globals } from '#platform/util/globals'
import { askPaidGoods } from '#session/askPaidGoods'

/** The Android app for reviews. */
export class VivazeMain extends GameBoxMain {
  protected readonly sdk = 'ZERAD'
  protected readonly callbacks = VivazeMain

  override hooks(): ChannelHooks {
    return { ...super.hooks(), getPidRaw: () => '' }
  }

  static onLoginSucceed(uid: string, name: string, state: string, ...more: unknown[]): void {
    if (!SdkMain.completeCallback) return
    const device = androidDevice()
    if (app.isBrowser) device.appName = settings.reviewPackage
    // `more` begins with the fourth argument: after ('id', 'name', 'data', 0, 0, '138', 0, 2),
    // `more[4]` is the final 2.
    SdkMain.acceptLogin({ uid, name, state, sdkType: SDK_TYPE.VIVAZE, idCardState: more[4], ...device })
  }

  static override onPayResult(code: number, message?: string): void {
    GameBoxMain.onPayResult(code, message)
    // Code 0 means paid; after other codes no goods are requested.
    if (code === 0) askPaidGoods()
  }
}

ChannelAdapter.ChannelMap.set(Channel.VIVAZE, VivazeMain)
globals.publish('VivazeMain', VivazeMain)
