/*
 * Keeps a row of icons in step with the viewed role's statuses and opens the tips for the icon
 * under a finger. Each `OnEcsUpdate` compares the role's list with the shown array, rebuilds the
 * row only on a difference, and then refreshes the icons and any open tips. Items report touches
 * on this component's node, which `itemRenderer` hands them.
 */
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { isHumanGuide } from '#battle/context/battleKind'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { BattleStatusComp } from '#battle/hud/panel/status/BattleStatusComp'
import type { BattleStatusTips } from '#battle/hud/panel/status/BattleStatusTips'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiRoot } from '#platform/ui/FuiRoot'

const ICON_SPACING = 46

/** The icons of the viewed role's statuses. */
export class BattleStatusUI extends BaseBattleUI {
  private m_pList!: FuiList
  private m_pBattleStatusTips!: BattleStatusTips
  private m_pDataArr: StatusInfo[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.m_pList = this.getChild('list')
    this.m_pList.itemRenderer = (i, item) => (item as BattleStatusComp).setData(this.m_pDataArr[i], this.node)
    this.m_pBattleStatusTips = this.getChild('tips')
    this.hideTips()
    this.on(BattleStatusComp.ON_STATUS_TOUCH_START, this.showTips, this)
    this.on(BattleStatusComp.ON_STATUS_TOUCH_END, this.hideTips, this)
    // Also catches a finger that is lifted away from the icon. The root isn't part of this
    // component, so `dispose` has to remove the listener.
    FuiRoot.inst.node.on('touch-end', this.hideTips, this)
    this.showStatuses([])
  }

  override OnEcsUpdate(): void {
    const statuses = CombatApi.viewEntity?.statusComp?.statusList
    if (statuses && !this.isUpToDate(statuses)) this.showStatuses(statuses.filter(belongsInBar))
    for (let i = 0; i < this.m_pDataArr.length; i++) (this.m_pList.children[i] as BattleStatusComp).update()
    if (this.m_pBattleStatusTips.visible) this.m_pBattleStatusTips.update()
  }

  override dispose(): void {
    FuiRoot.inst.node.offOwner(this)
    super.dispose()
  }

  /** Whether the bar shows just the statuses of this list that belong in it. */
  private isUpToDate(statuses: readonly StatusInfo[]): boolean {
    // `count` is the place in the shown array. With a and b shown, the list a, b, c fails at c,
    // where the array gives undefined; the list a alone passes the loop but ends with 1 instead of
    // 2.
    let count = 0
    for (let i = 0; i < statuses.length; i++) if (belongsInBar(statuses[i]) && this.m_pDataArr[count++] !== statuses[i]) return false
    return count === this.m_pDataArr.length
  }

  private showStatuses(statuses: StatusInfo[]): void {
    // Set before `numItems`, because the renderer reads it by index.
    this.m_pDataArr = statuses
    this.m_pList.numItems = statuses.length
    this.width = ICON_SPACING * statuses.length
  }

  /** The tips open towards the middle of the screen. Their `x` is that of their right edge. */
  private showTips(item: BattleStatusComp): void {
    const tips = this.m_pBattleStatusTips
    tips.visible = true
    // Comes after the showing, since `setData` hides the tips again if the status has no table
    // row.
    tips.setData(item.info)
    // With a pivot of 0, an icon 40 wide and tips 200 wide, the right edge is at 240 and the left
    // at 40, just past the first icon.
    tips.x = this.pivotX === 0 ? item.width + tips.width : this.m_pDataArr.length * item.width
  }

  private hideTips(): void {
    this.m_pBattleStatusTips.visible = false
  }
}

function belongsInBar(status: StatusInfo): boolean {
  const row = status.statusTypeData
  // An ended status fails here, so `isUpToDate` notices it even while the role's list still holds
  // it.
  if (!row || row.showArea === 0 || row.showArea === 2 || status.checkIsEnd()) return false
  return status.id !== CombatDefine.FIRST_OPEN_COFFER_STATUS || !isHumanGuide()
}

bindToBattleChild(BattleStatusUI, 'UISkin', 'statusUI')
