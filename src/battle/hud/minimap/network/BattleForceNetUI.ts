import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { switchToMobileData } from '#battle/hud/minimap/network/MobileDataSwitch'
import { NumberText } from '#battle/hud/pieces/NumberText'
import { TimedPanel } from '#battle/hud/pieces/TimedPanel'
import { SettingsMgr } from '#framework/stored/SettingsMgr'

/** Offers mobile data to a player on a bad network. Accepting also lets later battles switch without asking. */
export class BattleForceNetUI extends TimedPanel {
  protected readonly lifetime = 10_000

  override onConstruct(): void {
    super.onConstruct()
    this.seconds = new NumberText(this.getChildByPath('btn/time'))
    this.getChild('btn').onClick(this.accept, this)
  }

  private accept(): void {
    switchToMobileData()
    SettingsMgr.inst.setOpenWanSpeed(true)
    this.close()
  }
}

bindToBattleUi(BattleForceNetUI, BATTLE_UI, 'forceNetUI')
