import { LogId, RedDotType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import type { Reward } from '#modules/PersonalSet/achievements/achievements'
import { RewardKind, RewardState } from '#modules/PersonalSet/achievements/achievements'
import { CMD } from '#net/CMD'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { AchievementHandler } from '#session/handlers/AchievementHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { RewardRow } from '#widgets/features/RewardRow'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage } from '#widgets/selectPage'

/** The next reward of one kind. */
export class PersonalAchiRewardBtn extends MyComponent(FuiButton) {
  static readonly ADD_FINGER = 'ADD_FINGER'
  static readonly REMOVE_FINGER = 'REMOVE_FINGER'

  private box!: FuiList
  private comRed!: FuiComponent
  declare private cells: RewardRow
  private claim: { level: number; kind: RewardKind } | null = null
  private readonly guard = new RequestGuard()

  override onConstruct(): void {
    super.onConstruct()
    this.cells = new RewardRow(this.box)
    RedDotCom.create(this.comRed).type = RedDotType.EXCLAM
  }

  setReward(kind: RewardKind, [level, state]: Reward): void {
    const row = AchievementlevelUpExpConfig.inst.getTypeData(level)
    const items = RewardUtil.analysisBonus(kind === RewardKind.Level ? row?.bonus : row?.bonusLevel) ?? []
    this.claim = state === RewardState.Claimable ? { level, kind } : null
    this.cells.show(items.slice(0, 1), state === RewardState.Claimed)
    // The cell takes no touches when the reward can be claimed, because it would show its tips instead.
    this.box.touchable = !this.claim
    this.title = String(level)
    selectPage(this, 'state', state)
    this.emit(this.claim ? PersonalAchiRewardBtn.ADD_FINGER : PersonalAchiRewardBtn.REMOVE_FINGER)
  }

  @Click()
  onClaim(): void {
    const claim = this.claim
    if (!claim) return
    void this.guard.run(() => {
      CMD.instance.operlog(LogId.Log_2424)
      return AchievementHandler.instance.getBonus(claim.level, claim.kind)
    })
  }
}
