import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { switchToMobileData } from '#battle/hud/minimap/network/MobileDataSwitch'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { FuiComponent } from '#platform/ui/FuiComponent'

const OFFER_SECONDS = 10

/** Offers mobile data to a player on a bad network. Accepting also lets later battles switch without asking. */
export class BattleForceNetUI extends FuiComponent {
  /** ms */
  private shownTime = 0
  private secondsLeft = 0

  override onConstruct(): void {
    super.onConstruct()
    this.getChild('btn').onClick(this.accept, this)
  }

  OnEcsUpdate(elapsed: number): void {
    if (this.isDisposed) return
    this.shownTime += elapsed
    const secondsLeft = OFFER_SECONDS - Math.floor(this.shownTime / 1000)
    if (secondsLeft <= 0) this.close()
    else if (secondsLeft !== this.secondsLeft) this.getChild<FuiComponent>('btn').getChild('time').text = secondsLeft
    this.secondsLeft = secondsLeft
  }

  close(): void {
    this.dispose()
  }

  private accept(): void {
    switchToMobileData()
    SettingsMgr.inst.setOpenWanSpeed(true)
    this.close()
  }
}

bindToBattleUi(BattleForceNetUI, BATTLE_UI, 'forceNetUI')
