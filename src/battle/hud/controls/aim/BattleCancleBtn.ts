import { bindToBattleChild } from '#battle/context/battleUi'
import { touchIn } from '#battle/hud/pieces/touches'
import { CancelMode } from '#battle/scripts/BaseCancelSkill'
import type { CancelBtnConfig } from '#battle/scripts/CancelBtnConfig'
import type { RawTouch } from '#platform/engine/input'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage } from '#widgets/selectPage'

/** The area in which a finger is lifted to cancel a skill or an item. After some skills it waits for a tap instead. */
export class BattleCancleBtn extends FuiComponent {
  showMode = CancelMode.followTouch
  /** The button or slot whose touch it follows; they set and clear this. */
  clickItem: FuiObject | null = null
  private btnConfig: CancelBtnConfig | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
    this.node.on('touch-end', this.cancel, this)
  }

  initCancelBtnConfig(config: CancelBtnConfig): void {
    this.showMode = config.mode
    this.btnConfig = config
  }

  onTouchBegin(): void {
    this.reset()
    if (this.showMode === CancelMode.followTouch) this.visible = true
  }

  OnTouchMove(touch: RawTouch): void {
    if (this.showMode === CancelMode.followTouch) selectPage(this, 'button', this.isUnder(touch))
  }

  isUnder(touch: RawTouch): boolean {
    const { x, y } = touchIn(this, touch)
    return x > 0 && x < this.width && y > 0 && y < this.height
  }

  /** The controller "button" keeps its page, because the stick's release comes later and still reads it. */
  onTouchEnd(_touch?: RawTouch | null, success = true): void {
    if (this.showMode === CancelMode.followTouch) {
      this.visible = false
      this.cancel()
    } else if (success) {
      this.reset()
      this.visible = true
    }
  }

  isInCancle(): boolean {
    return this.getController('button').selectedIndex === 1
  }

  cancel(): void {
    const config = this.btnConfig
    if (!config) return
    this.btnConfig = null
    this.visible = false
    config.onCancelScript.onCancel()
  }

  reset(): void {
    selectPage(this, 'button', 0)
  }
}

bindToBattleChild(BattleCancleBtn, 'UISkin', 'comWheelCancel')
