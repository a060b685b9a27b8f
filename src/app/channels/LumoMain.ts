/*
 * Adds phone binding, an exit dialog and complaints to the hooks of `GameBoxMain`. Calls to the
 * SDK return nothing here; its answers come in through static methods, which the app reaches by
 * the published global `LumoMain`. That is why the phone and the waiting callback are static too.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { GameBoxMain } from '#app/channels/sdk/GameBoxMain'
import type { ChannelHooks } from '#app/channels/sdk/SdkMain'
import { androidDevice, SdkMain } from '#app/channels/sdk/SdkMain'
import { Channel } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { android } from '#framework/host/calls'
import { globals } from '#platform/util/globals'

const SDK = 'LumoSDK'

/** The game box's app for Android. */
export class LumoMain extends GameBoxMain {
  /** Any text means that the account has a phone number. */
  static phone: string | undefined
  /**
   * There is one place, so a second request replaces the callback of the first. It isn't cleared
   * after an answer.
   */
  private static bindPhoneCb: ((code: number, message: string) => void) | null = null

  protected readonly sdk = SDK
  protected readonly callbacks = LumoMain

  override hooks(): ChannelHooks {
    return {
      ...super.hooks(),
      getPidRaw: () => '176',
      queryExit: () => android(SDK, 'showExitDialog', 'void'),
      bindPhone: (callback) => {
        LumoMain.bindPhoneCb = callback
        android(SDK, 'bindPhone', 'void')
      },
      hasBindPhone: (callback) => callback(Boolean(LumoMain.phone)),
    }
  }

  /** Not one of the hooks, because players complain in the game's own window. */
  static reportViolation(userID: string, name: string, complaint: string): void {
    const me = GlobalValue.userInfo
    // The SDK takes these by position: first the player's own ids and name, then those of the
    // reported user. Needs `userInfo`, so call it after the login.
    android(SDK, 'reportViolation', 'void', Config.gameID, '1', me.uid, String(me.userID), me.userName, userID, name, complaint)
  }

  static onLoginSucceed(uid: string, name: string, state: string, ...more: unknown[]): void {
    // Without a waiting login the answer is dropped, before it can change `phone`.
    if (!SdkMain.completeCallback) return
    // Picked by position from what follows `state`: `phone` is the sixth argument of the whole
    // call, and `idCardState` the eighth.
    const [, , phone, , idCardState] = more
    LumoMain.phone = phone as string | undefined
    SdkMain.acceptLogin({ uid, name, state, sdkType: SDK_TYPE.LUMOBOX, idCardState, ...androidDevice() })
  }

  static onBindPhone(code: number, message: string): void {
    // The answer doesn't contain the number, so a mark takes its place and `hasBindPhone` says
    // true from now on.
    if (code === 0) LumoMain.phone = '1'
    LumoMain.bindPhoneCb?.(code, message)
  }
}

ChannelAdapter.ChannelMap.set(Channel.VUVEZEZA, LumoMain)
globals.publish('LumoMain', LumoMain)
