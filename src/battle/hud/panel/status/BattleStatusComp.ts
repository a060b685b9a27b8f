/*
 * Shows one status and passes touches on it to the bar that holds it. The bar calls `setData` when
 * the item gets a status and `update` from then on; picture and count are written only when they
 * change. Nothing is reported before the first `setData`.
 */
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { StatusIconCom } from '#battle/hud/panel/status/StatusIconCom'
import { passedTime } from '#common/BattleTime'
import type { RawTouch } from '#platform/engine/input'
import type { SceneNode } from '#platform/engine/SceneNode'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** One status in the bar. */
export class BattleStatusComp extends FuiComponent {
  /** Emitted on the bar's node, with the item. */
  static readonly ON_STATUS_TOUCH_START = 'ON_STATUS_TOUCH_START'
  static readonly ON_STATUS_TOUCH_END = 'ON_STATUS_TOUCH_END'

  info: StatusInfo | null = null
  private m_pNode: SceneNode | null = null
  private m_pImgUrl = ''
  private shownFloor = 0
  private statusIconCom!: StatusIconCom

  override onConstruct(): void {
    super.onConstruct()
    this.statusIconCom = this.addChild(new StatusIconCom())
    this.statusIconCom.y = (this.height - StatusIconCom.SIZE) / 2
    this.node.on('touch-start', (touch: RawTouch) => {
      // The move control is offered the finger first; the touch is reported only if that control
      // is absent or doesn't take it.
      if (!CombatApi.hud(EcsDefine.HUD_MOVE_CONTROL_UI)?.takeFinger(touch)) this.report(BattleStatusComp.ON_STATUS_TOUCH_START)
    })
    // A normal lift isn't reported here, because the bar listens for that on the root.
    this.node.on('touch-cancel', () => this.report(BattleStatusComp.ON_STATUS_TOUCH_END))
  }

  setData(info: StatusInfo, bar: SceneNode): void {
    this.info = info
    this.m_pNode = bar
    this.update()
    const icon = info.statusTypeData?.icon ?? ''
    if (icon === this.m_pImgUrl) return
    this.m_pImgUrl = icon
    this.statusIconCom.setIcon(icon)
  }

  update(): void {
    const { info } = this
    if (!info) return
    this.showTimeLeft(info)
    if (info.floor === this.shownFloor) return
    this.shownFloor = info.floor
    this.statusIconCom.setNumber(info.floor > 1 ? String(info.floor) : '')
  }

  private showTimeLeft(info: StatusInfo): void {
    // With a start of 1000 and an end of 5000, a time of 2000 leaves 1 - 1000 / 4000 = 0.75. An
    // endless status gets 0, which hides the ring. If all three times are equal, 0 / 0 is NaN and
    // the ring stays as it was.
    const left = info.isforever ? 0 : 1 - (passedTime() - info.statrTime) / (info.endTime - info.statrTime)
    if (!Number.isNaN(left)) this.statusIconCom.setMaskState(left > 0, left > 0 ? left : 1)
  }

  private report(event: string): void {
    if (this.info) this.m_pNode?.emit(event, this)
  }
}

bindToBattleChild(BattleStatusComp, 'UISkin', 'statusUI/list')
