/*
 * Shows the boxes earned by this week's draws, claims them singly or all at once, and offers a
 * single draw. Rows, box components and states share one index, which also marks the selection.
 * updateData works out the states from the current count of draws, picks the box to show and
 * passes it to onSelBox, which a tap calls too. Claims run under named keys, and each way of
 * claiming checks the other's keys before it starts.
 */
import { LogId } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { TreasureHandler } from '#session/handlers/TreasureHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { TreasureWelfareConfig } from '#tables/readers/TreasureWelfareConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { claimPages } from '#widgets/features/ClaimButton'
import { fillList } from '#widgets/features/offers/fillList'
import { DrawButton } from '#widgets/features/shop/treasure/DrawButton'
import type { QueuedAnimation } from '#widgets/features/shop/treasure/draws'
import { canDraw, isDrawing, offerStars, queueDraw } from '#widgets/features/shop/treasure/draws'
import { DrawKind, timeToNewWeek, treasure, weekBarWidth, weeklyBoxState } from '#widgets/features/shop/treasure/treasureRules'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The content of the window with the boxes that a player earns by a week's draws. It has a draw button of its own. */
export class WeeklyBoxes extends MyFuiComponent {
  /** Set by the window. */
  declare getStars: () => void
  declare playBook: QueuedAnimation

  private btnOpen!: FuiButton
  private btnGetAll!: FuiButton
  private grpOpenTip!: FuiObject
  private txtOpenCount!: FuiObject
  private txtOpenCount2!: FuiObject
  private lstReward!: FuiList
  private txtDay!: FuiObject
  private imgProg!: FuiObject
  private drawButton!: DrawButton
  private boxes!: FuiComponent[]
  /**
   * Row 0 belongs to comBox1 and labBox1, so the design needs one numbered pair per row.
   */
  private readonly rows = TreasureWelfareConfig.inst.dicList
  private selected = -1
  private finger: FingerTip | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.drawButton = new DrawButton(this.btnOpen, DrawKind.One, this.getController('zhe'), 'txtZhe')
    this.boxes = this.rows.map(({ weekTimes }, index) => {
      const box = this.getChild<FuiComponent>(`comBox${index + 1}`)
      box.onClick(() => this.onTapBox(index))
      this.getChild(`labBox${index + 1}`).text = weekTimes
      return box
    })
    this.schedule(this.updateTime, 500, this)
  }

  /** `fresh`: selects the first box that can be claimed, else the next one to reach. */
  updateData(fresh: boolean): void {
    const { rows, boxes } = this
    const states = rows.map(weeklyBoxState)
    const thresholds = rows.map(({ weekTimes }) => weekTimes)
    const claimable = states.indexOf('claimable')
    // A claimable box wins even over an unreached one before it. With nothing claimable the first
    // unreached box is taken, and with neither the last row.
    const next = [claimable, states.indexOf('unreached')].find((index) => index >= 0) ?? rows.length - 1
    this.imgProg.width = weekBarWidth(treasure().weekTimes, thresholds, this.imgProg.parent!.width)
    for (const [index, box] of boxes.entries()) selectPage(box, 'state', claimPages[states[index]])
    // Removed on each update, since the claimable box may have changed and the old finger would
    // otherwise stay.
    this.finger?.dispose()
    this.finger = claimable < 0 ? null : FingerTip.on(boxes[claimable])
    this.btnGetAll.enabled = claimable >= 0
    // A selection made earlier survives an update that is not fresh; -1 means there is none yet.
    this.onSelBox(fresh || this.selected < 0 ? next : this.selected)
    this.drawButton.update()
    this.updateTime()
  }

  private onSelBox(index: number): void {
    const row = this.rows[index]
    const draws = treasure().weekTimes
    // These texts are set even for the box already selected, as the number of draws may have
    // changed: with 7 draws, a box at 10 shows 3 to go.
    this.grpOpenTip.visible = weeklyBoxState(row) === 'unreached'
    this.txtOpenCount.text = draws
    this.txtOpenCount2.text = row.weekTimes - draws
    // The rewards depend on the row alone, so they are filled only when the selection changes.
    if (index === this.selected) return
    this.selected = index
    for (const [i, box] of this.boxes.entries()) selectPageIfThere(box, 'select', i === index)
    const rewards = RewardUtil.analysisBonus(row.bonus) ?? []
    fillList(this.lstReward, 'commui/ItemBox', rewards, (cell: ItemBox, reward) => cell.initView(reward))
  }

  private updateTime(): void {
    const [amount, unit] = timeToNewWeek(ServerTime.instance.getServerDate())
    this.txtDay.text = amount
    selectPage(this, 'reset', unit)
  }

  override onFrame(): void {
    this.drawButton.removeEndedDiscount()
  }

  private onTapBox(index: number): void {
    const row = this.rows[index]
    CMD.instance.operlog(LogId.Log_3437)
    this.onSelBox(index)
    // Any tap selects, but only a claimable box is requested, and not while the claim for all
    // boxes is running.
    if (weeklyBoxState(row) !== 'claimable' || this.isUnderWay('all boxes')) return
    void this.guarded(`box ${row.id}`, () => TreasureHandler.instance.getReward(row.id))
  }

  @Click('btnGetAll')
  onGetAll(): void {
    CMD.instance.operlog(LogId.Log_3439)
    // The counterpart of the check in onTapBox; the keys must match those given to guarded there.
    if (this.rows.some(({ id }) => this.isUnderWay(`box ${id}`))) return
    void this.guarded('all boxes', () => TreasureHandler.instance.oneKeyGetReward())
  }

  @Click('btnOpen')
  onDraw(): void {
    const { offer } = this.drawButton
    if (isDrawing()) return
    CMD.instance.operlog(LogId.Log_3438)
    // No callback is passed for the won rows, so this window does not receive the prizes itself.
    if (canDraw(offer)) queueDraw(offer, this.playBook)
    else offerStars(this.getStars)
  }
}
