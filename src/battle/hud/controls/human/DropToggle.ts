import { CombatApi } from '#battle/context/CombatApi'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { stopTweensOf } from '#platform/engine/tween'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

const TIP_SECONDS = 0.25
const TIP_HIDDEN = { alpha: 0, scaleX: 0.5, scaleY: 0.5 }
const TIP_SHOWN = { alpha: 1, scaleX: 1, scaleY: 1 }

/** The switch for dropping, and the tip that on a desktop the right mouse button does the same. */
export class DropToggle {
  readonly button: FuiButton
  private readonly tip: FuiObject
  private isTipWanted = !GlobalValue.isOnPhone && !LocalStorageMgr.instance.dontShowMouseRightBtnDropItemTip

  constructor(panel: FuiComponent, onDropBtnClick: () => void) {
    this.button = panel.getChild('btnDrop')
    this.button.changeStateOnClick = false
    this.button.node.on('touch-end', onDropBtnClick)
    this.tip = panel.getChild('mouseRightDropTip')
    this.tip.visible = this.tip.touchable = false
    this.tip.alpha = TIP_HIDDEN.alpha
    this.tip.setScale(TIP_HIDDEN.scaleX, TIP_HIDDEN.scaleY)
    this.updateDropPos()
  }

  get isOn(): boolean {
    return this.button.selected
  }

  set isOn(isOn: boolean) {
    if (isOn === this.isOn) return
    this.button.selected = isOn
    this.button.getTransition(isOn ? 't1' : 't0').stop()
    this.button.getTransition(isOn ? 't0' : 't1').play()
    this.showMouseRightDropTip(isOn && this.isTipWanted)
  }

  /** Keeps the switch and its tip at the screen's edge, wherever the settings put the panel. */
  updateDropPos(): void {
    this.tip.x = 326 + SettingsMgr.inst.dropSideDic
    this.button.x = 615 + SettingsMgr.inst.dropSideDic
  }

  private onMouseRightDropTipClick(): void {
    this.isTipWanted = false
    LocalStorageMgr.instance.dontShowMouseRightBtnDropItemTip = true
    this.showMouseRightDropTip(false)
  }

  /** While the tip fades, clicks are for what lies below. One that hit the tip by chance would switch it off for ever. */
  private takeClicks(isOn: boolean): void {
    const { node } = this.tip
    this.tip.touchable = isOn
    if (isOn) node.on('touch-end', this.onMouseRightDropTipClick, this)
    else node.off('touch-end', this.onMouseRightDropTipClick, this)
  }

  private showMouseRightDropTip(isShown: boolean): void {
    const { tip } = this
    if (!isShown && !tip.visible) return
    stopTweensOf(tip)
    tip.visible = true
    this.takeClicks(false)
    CombatApi.scope
      .tween(tip)
      .to(TIP_SECONDS, isShown ? TIP_SHOWN : TIP_HIDDEN)
      .call(() => {
        tip.visible = isShown
        this.takeClicks(isShown)
      })
      .start()
  }
}
