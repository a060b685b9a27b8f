/** Lets every visit to a screen begin alike, whatever was done before. */
import type { OnlineClient } from '#app/testing'
import { Checkpoint } from '#app/tour/Checkpoint'
import { closeScreens } from '#app/tour/closeScreens'
import { seedDice } from '#app/tour/sameEverywhere'
import { Config } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { AutoPopUpWinMgr } from '#models/AutoPopUpWinMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { Player } from '#server/Player'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { ModuleIconConfig } from '#tables/readers/ModuleIconConfig'

/** As long as the longest period of a timer in the lobby. */
const PAUSE_MS = 600_000
/** Sums of this number are exact, so a pause takes equally many frames at any time. */
const FRAME_MS = 16.6875
/** They keep what the player has chosen or seen. */
const MODELS = [MVCMgr, GlobalValue, GlobalDefine, Config, LocalStorageMgr, SettingsMgr, AutoPopUpWinMgr]

export class SameStart {
  private readonly noon: number
  private checkpoint: Checkpoint | undefined

  constructor(private readonly client: OnlineClient & { player: Player }) {
    this.noon = client.ports.clock.wall()
    client.ports.clock.frameMs = FRAME_MS
  }

  /** Opens the lobby anew, with the account, device, server, time and dice of the first call. */
  async renew(): Promise<void> {
    const { ports, server, player, tester } = this.client
    const { clock, storage } = ports
    closeScreens()
    ModuleMgr.disposeAllModule()
    // All periodic timers are overdue then, and begin their next period together.
    clock.spend(2 * PAUSE_MS - (clock.now() % PAUSE_MS))
    await tester.wait(FRAME_MS)
    server.game.rooms.leave(player)
    server.game.drop(player)
    await tester.until(() => !server.game.isOnline(player))
    // The facade leads to the screens, which are made anew.
    this.checkpoint ??= new Checkpoint([storage.values, server.game, ...MODELS], MVCMgr.facade)
    this.checkpoint.restore()
    clock.setWall(this.noon)
    seedDice()
    await tester.until(() => server.game.isOnline(player) && ModuleMgr.moduleIsOpen(UIDefine.HudMain))
    renewIcons()
  }
}

/** The lobby's icons outlive it, and hear only of changes. Those of finished activities have gone. */
function renewIcons(): void {
  for (const { activityID, iconUrlData, IsOpen } of ActivityConfig.inst.dicList) if (iconUrlData && IsOpen) ActivityMgr.loadActivityIcon(activityID)
  for (const { moduleName } of ModuleIconConfig.inst.dicList) ModuleMgr.removeModuleIcon(moduleName)
  ModuleIconConfig.inst.checkAllIcon()
  MVCMgr.facade.sendNotification(MainNotes.UPDATE_USER_ACTIVITY_INFO, MVCMgr.activityProxy.userActivityData)
}
