import { Main } from '#app/Main'
import type { ConnectorEntryParam } from '#common/ChannelFun'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'

export type ChannelHooks = Partial<typeof ChannelFun>
export type Account = Omit<ConnectorEntryParam, 'debug_type' | 'gameID'>

/**
 * A channel with accounts of another company. An SDK in the phone's app, or the page around the game, handles login and payment.
 * It calls the static functions of the subclass, which is therefore published globally under its name.
 */
export abstract class SdkMain extends Main {
  /** Callback of the request to log in that has no answer yet. */
  protected static completeCallback: ((success: boolean) => void) | null = null

  override start(): void {
    super.start()
    Object.assign(ChannelFun, this.hooks())
  }

  abstract hooks(): ChannelHooks

  /** Calls `login` unless the player is logged in already. */
  protected authAccount(callback: (success: boolean) => void, login: () => void): void {
    SdkMain.completeCallback = callback
    if (ChannelFun.connectorEntryParam) SdkMain.answerLogin(true)
    else login()
  }

  protected static acceptLogin(account: Account): void {
    // An SDK may report a login again during the session, which needs its token to log in anew after a loss.
    const before = ChannelFun.connectorEntryParam
    const token = before?.uid === account.uid ? before?.token : undefined
    ChannelFun.connectorEntryParam = { debug_type: 1, gameID: Config.gameID, ...account, token }
    SdkMain.answerLogin(true)
  }

  /** Once for each request: an SDK may report a login again much later, in the middle of a match for example. */
  private static answerLogin(success: boolean): void {
    const callback = SdkMain.completeCallback
    SdkMain.completeCallback = null
    callback?.(success)
  }

  static onLoginFailed(_reason?: string | number): void {
    if (!SdkMain.completeCallback) return
    ChannelFun.connectorEntryParam = undefined
    SdkMain.answerLogin(false)
  }

  /** Restarts the game, which then logs in with the new account. */
  static onSwitchUser(): void {
    MVCMgr.facade.sendNotification(MainNotes.USER_LOGOUT)
  }

  /** Nothing to do while nobody is logged in: it answers a logout after which the game has restarted already. */
  static onLogout(): void {
    if (!ChannelFun.connectorEntryParam) return
    ChannelFun.connectorEntryParam = undefined
    MVCMgr.facade.sendNotification(MainNotes.USER_LOGOUT)
  }
}

/** Data about the phone, for the login records of Android apps. */
export function androidDevice(): Pick<Account, 'deviceName' | 'deviceId' | 'appName' | 'phoneEmulator'> {
  const { MODEL, SERIAL } = OpenTarnApi.getEquipmentInfo()
  return { deviceName: MODEL, deviceId: SERIAL, appName: OpenTarnApi.getPackageName(), phoneEmulator: OpenTarnApi.isEmulator() }
}
