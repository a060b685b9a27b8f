import type { ActivityListBadgeType } from '#common/define/Enums'
import { ActivityId } from '#common/define/Enums'
import type { ButtonState } from '#platform/ui/FuiButton'
import { FuiButton } from '#platform/ui/FuiButton'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The rebate's tab has golden words. */
const GOLD = '#E3BC67'
const CHOSEN_GOLD = '#FFFFC0'

/** A tab at the side, for an activity, or at the top, where its name is the module that it opens. */
export class ActivityCenterTab extends FuiButton {
  /** undefined for a top tab. */
  row: ActivityTypeData | undefined
  private dot!: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    this.dot = RedDotCom.create(this.getChild('redDotBox'))
  }

  setRow(row: ActivityTypeData, isLast: boolean): void {
    this.row = row
    this.name = `tab${row.id}`
    this.title = row.activityName
    selectPage(this, 'isLast', isLast)
    selectPageIfThere(this, 'gold', this.isGolden)
    this.resetState()
  }

  get isGolden(): boolean {
    return this.row?.id === ActivityId.Rebate
  }

  /** The package has a colour for each state, so the own ones are written after each change. */
  override setState(state: ButtonState): void {
    super.setState(state)
    if (this.isGolden) this.titleColor = this.selected ? CHOSEN_GOLD : GOLD
  }

  get showTip(): boolean {
    return !!this.dot.num
  }

  set showTip(isShown: boolean) {
    this.dot.num = Number(isShown)
  }

  set badgeType(type: ActivityListBadgeType) {
    selectPageIfThere(this, 'badgeType', type)
  }
}
