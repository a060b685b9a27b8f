import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { isBadNetwork } from '#battle/hud/minimap/network/pingRules'
import { Config } from '#common/Config'
import { ForceNetType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { app } from '#platform/engine/App'
import { CommConfig } from '#tables/readers/CommConfig'

/** Slow replies don't count for this long after a switch. */
const SETTLING_TIME_MS = 4000

/** Switches the battle to mobile data while Wi-Fi is bad. If that is no better, it switches back and stays there for the rest of the battle. */
export class MobileDataSwitch {
  private settlingLeft = 0
  private hasSwitchedBack = false

  update(elapsed: number): void {
    if (!app.isNative || Config.isIOS) return
    const recentPings = CombatApi.openWanPingList
    if (this.settlingLeft > 0) {
      this.settlingLeft -= elapsed
      recentPings.length = 0
    }
    if (this.hasSwitchedBack || !isBadNetwork(recentPings, CommConfig.inst) || OpenTarnApi.getIsHarmony()) return
    if (!SettingsMgr.inst.isOpenWanSpeed) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.callForeNet()
    else if (OpenTarnApi.curForceNetType === ForceNetType.wwan) {
      Log.i('MobileDataSwitch', 'mobile data is no better, back to the default network')
      OpenTarnApi.restforceSendRequest()
      this.hasSwitchedBack = true
      recentPings.length = 0
    } else {
      this.settlingLeft = SETTLING_TIME_MS
      switchToMobileData()
    }
  }
}

export function switchToMobileData(): void {
  OpenTarnApi.forceSendRequestNet(ForceNetType.wwan)
  CombatApi.openWanPingList.length = 0
}
