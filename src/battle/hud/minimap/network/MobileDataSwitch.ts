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

/** ms after a switch in which slow replies don't count. */
const SETTLING_TIME = 4000

/** Sends the battle over mobile data while Wi-Fi is bad. If that is no better it switches back, once and for all. */
export class MobileDataSwitch {
  private settlingLeft = 0
  private hasSwitchedBack = false

  update(elapsed: number): void {
    if (!app.isNative || Config.isIOS) return
    const window = CombatApi.openWanPingList
    if (this.settlingLeft > 0) {
      this.settlingLeft -= elapsed
      window.length = 0
    }
    if (this.hasSwitchedBack || !isBadNetwork(window, CommConfig.inst) || OpenTarnApi.getIsHarmony()) return
    if (!SettingsMgr.inst.isOpenWanSpeed) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.callForeNet()
    else if (OpenTarnApi.curForceNetType === ForceNetType.wwan) {
      Log.i('MobileDataSwitch', 'mobile data is no better, back to the default network')
      OpenTarnApi.restforceSendRequest()
      this.hasSwitchedBack = true
      window.length = 0
    } else {
      this.settlingLeft = SETTLING_TIME
      switchToMobileData()
    }
  }
}

export function switchToMobileData(): void {
  OpenTarnApi.forceSendRequestNet(ForceNetType.wwan)
  CombatApi.openWanPingList.length = 0
}
