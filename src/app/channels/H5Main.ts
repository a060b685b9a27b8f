/*
 * Fills the shared `ChannelFun` object with the functions for a plain browser page. `start` lets
 * `Main` start first and then overwrites these entries, so later calls for login, payment or phone
 * binding end up here. Loading the module also enters the class in `ChannelAdapter.ChannelMap`.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { Main } from '#app/Main'
import { Channel, ChannelFun } from '#common/ChannelFun'
import { Config, SDK_TYPE } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { app } from '#platform/engine/App'
import { timers } from '#platform/engine/time'
import { askPaidGoods } from '#session/askPaidGoods'

/** The servers' numbers for operating systems. */
export const RAW_PID: Record<string, string> = { android: '1', ios: '2' }

/** The client in a browser without a partner. It uses test accounts, and the server accepts purchases without a payment. */
export class H5Main extends Main {
  /**
   * Held in this object alone, so it is false again after the page is reloaded.
   */
  private hasBind = false

  override start(): void {
    super.start()
    Object.assign(ChannelFun, {
      authAccount: (callback) => {
        // Set before `callback(true)`, so that whoever hears of the success already finds the
        // account's data.
        ChannelFun.connectorEntryParam = {
          debug_type: 1,
          gameID: Config.gameID,
          uid: Config.uid,
          sdkType: SDK_TYPE.CHE_SHI,
          deviceName: browserName(),
          appName: 'test',
        }
        callback(true)
      },
      openPay: () => timers.once(askPaidGoods, 1000),
      canLogout: () => true,
      logout: () => app.restart(),
      switchUser: () => MVCMgr.facade.sendNotification(MainNotes.USER_LOGOUT),
      getPid: () => Config.pid,
      // A native Android app gives '1' and a native iOS app '2'. A browser, or a system that isn't
      // in the table, gives '-1'.
      getPidRaw: () => (app.isNative && RAW_PID[app.os]) || '-1',
      bindPhone: (callback) => {
        this.hasBind = true
        callback(0, '')
      },
      hasBindPhone: (callback) => callback(this.hasBind),
    } satisfies Partial<typeof ChannelFun>)
  }
}

export function browserName(): string {
  return Config.isPhone ? 'H5-PHONE' : 'H5-PC'
}

ChannelAdapter.ChannelMap.set(Channel.H5, H5Main)
