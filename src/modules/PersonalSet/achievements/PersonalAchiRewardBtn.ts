/*
 * Shows a reward level with its first item, and claims it at a press when it is claimable.
 * `setReward` decides whether there is a claim, and the touch handling, the finger events and
 * `onClaim` all follow from that. The owner calls `setReward` again when the data changes, and
 * listens for the events to place or remove the finger.
 */
import { LogId, RedDotType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { CommUI } from '#framework/ui/CommUI'
import type { Reward } from '#modules/PersonalSet/achievements/achievements'
import { RewardKind, RewardState } from '#modules/PersonalSet/achievements/achievements'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { AchievementHandler } from '#session/handlers/AchievementHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage } from '#widgets/selectPage'

/** The next reward of one kind. */
export class PersonalAchiRewardBtn extends MyComponent(FuiButton) {
  static readonly ADD_FINGER = 'ADD_FINGER'
  static readonly REMOVE_FINGER = 'REMOVE_FINGER'

  private box!: FuiComponent
  private comRed!: FuiComponent
  /** Larger than the cell's own number. */
  private amount?: FuiTextField
  declare private cell: ItemBaseBox
  /**
   * Null unless the reward shown is claimable, which makes a press do nothing.
   */
  private claim: { level: number; kind: RewardKind } | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.cell = CommUI.itemBaseBox(this.box)
    RedDotCom.create(this.comRed).type = RedDotType.EXCLAM
  }

  setReward(kind: RewardKind, [level, state]: Reward): void {
    const row = AchievementlevelUpExpConfig.inst.getTypeData(level)
    // The two kinds read different columns of the same level row. Just the first item of the bonus
    // is shown.
    const item = RewardUtil.analysisBonus(kind === RewardKind.Level ? row?.bonus : row?.bonusLevel)?.[0]
    this.claim = state === RewardState.Claimable ? { level, kind } : null
    this.cell.initView(item)
    // When the button has its own number field, the cell gets 0 so that the amount isn't shown
    // twice. The field stays empty for a single item: 1 gives no text, 500 gives 500.
    this.cell.setNum(this.amount ? 0 : item?.amount)
    if (this.amount) this.amount.text = item && item.amount > 1 ? item.amount : ''
    this.cell.showItemAni()
    // The cell takes no touches when the reward can be claimed, because it would show its tips instead.
    this.box.touchable = !this.claim
    this.title = String(level)
    selectPage(this, 'state', state)
    // Emitted at every call, even when the state is the same as before, so listeners have to cope
    // with repeats.
    this.emit(this.claim ? PersonalAchiRewardBtn.ADD_FINGER : PersonalAchiRewardBtn.REMOVE_FINGER)
  }

  @Click()
  onClaim(): void {
    // Kept in a constant, because `setReward` can replace the field before the callback reads it.
    const claim = this.claim
    if (!claim) return
    void this.guarded(`claim ${claim.kind} ${claim.level}`, () => {
      CMD.instance.operlog(LogId.Log_2424)
      return AchievementHandler.instance.getBonus(claim.level, claim.kind)
    })
  }
}
