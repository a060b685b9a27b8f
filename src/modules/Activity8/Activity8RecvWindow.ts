/*
 * Shows one day's gift at a time, with a tab for each phase that has daily gifts. What is shown
 * comes from `giftOf`, which finds the earliest unclaimed day in the record, and `showPage` draws
 * it and remembers the phase for the claim button. `refresh` picks the phase to show, while a tap
 * on a tab calls `showPage` directly. Tabs carry two marks: "gift" until they are looked at, and
 * "over" while they have nothing to claim.
 */
import { Click } from '#framework/module/bindings'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { BonusItem } from '#modules/Activity8/BonusItem'
import { FIRST_SKIN, middleOf, SECOND_SKIN } from '#modules/Activity8/figures'
import type { Launch, LaunchArgs } from '#modules/Activity8/launch'
import { GiftState, giftOf, reachedPhases } from '#modules/Activity8/launch'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RewardUtil } from '#session/rules/RewardUtil'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { selectPage } from '#widgets/selectPage'

const PHASES = [1, 2]

/** A gift for each day since the launch, for each test phase in which the player has qualified. */
export class Activity8RecvWindow extends ActivityPage<Launch, LaunchArgs> {
  private grpPhase!: FuiObject
  private bonusList!: FuiList
  private btnGet!: FuiObject
  private bgComp!: FuiLoader
  private bgComp2!: FuiLoader
  private phase = 1

  protected override initComponents(): void {
    this.registerComponent('bonusItem', BonusItem)
  }

  protected override initView(): void {
    super.initView()
    for (const phase of PHASES) this.tabOf(phase).onClick(() => this.showPage(phase))
  }

  private tabOf(phase: number): FuiComponent {
    return this.getChildRecursive(`btnPhase${phase}`)
  }

  private giftOf(phase: number) {
    // A phase without an entry has claimed nothing. Example: with days 1 and 2 claimed, the index
    // is 2, which is claimable when `day` is 3 and has to wait when `day` is 2.
    return giftOf(this.record[phase]?.reward, this.record.day ?? 0, this.args.dayBonus[phase].length)
  }

  private hasGift(phase: number): boolean {
    return this.giftOf(phase).state === GiftState.CLAIMABLE
  }

  /** A tab that has something to give is marked until it has been looked at. */
  override onStartUp(): void {
    // Set here and not in `refresh`, which would bring back marks that `showPage` has cleared. It
    // comes before the base class starts up, so that a page shown from then on can clear its own.
    for (const phase of reachedPhases(this.record, this.args)) selectPage(this.tabOf(phase), 'gift', this.hasGift(phase))
    super.onStartUp()
    const first = this.bgComp.component?.getChild<FuiComponent>('comRole')
    const second = this.bgComp2.component?.getChild<FuiComponent>('comRole2')
    if (first) this.showFigure(first, FIRST_SKIN)
    if (second) this.showFigure(second, SECOND_SKIN, middleOf(second))
  }

  protected refresh(): void {
    const phases = reachedPhases(this.record, this.args)
    this.grpPhase.visible = phases.length > 1
    for (const phase of phases) selectPage(this.tabOf(phase), 'over', !this.hasGift(phase))
    // The first phase with a gift to claim comes up, or else the last one reached. So a refresh
    // after a claim can move on from phase 1 to phase 2.
    const phase = phases.find((one) => this.hasGift(one)) ?? phases.at(-1)
    if (phase) this.showPage(phase)
    ActivityMgr.setCustomData(this.activityId, { ...this.record })
  }

  private showPage(phase: number): void {
    const { state, index } = this.giftOf(phase)
    const days = this.args.dayBonus[phase]
    // The index is valid even when everything is taken, as `giftOf` then returns the last day.
    const items = RewardUtil.analysisBonus(days[index])
    this.phase = phase
    selectPage(this.contentPane, 'phase', String(phase))
    selectPage(this.contentPane, 'state', state)
    selectPage(this.tabOf(phase), 'gift', 0)
    // The renderer has to be in place before `numItems` is set, since that makes the list draw its
    // tiles with it.
    this.bonusList.itemRenderer = (i, tile) => (tile as BonusItem).setData(items[i], days.length, i === 0)
    this.bonusList.numItems = items.length
    pointAt(this.btnGet, state === GiftState.CLAIMABLE)
  }

  @Click('btnGet')
  onGet(): void {
    this.logClaim()
    // Days are counted from 1 in the request and from 0 in `giftOf`: index 2 is sent as 3.
    this.send('getReward', { phase: this.phase, index: this.giftOf(this.phase).index + 1 })
  }
}
