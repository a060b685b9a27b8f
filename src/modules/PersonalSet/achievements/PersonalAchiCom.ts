import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { chooseShowcase, freshEntries, nextRewards, ownAchievements, RewardKind } from '#modules/PersonalSet/achievements/achievements'
import type { PersonalAchiItemCom } from '#modules/PersonalSet/achievements/PersonalAchiItemCom'
import { PersonalAchiRewardBtn } from '#modules/PersonalSet/achievements/PersonalAchiRewardBtn'
import { AchiPopup, openAchiPopup } from '#modules/PersonalSet/params'
import { CMD } from '#net/CMD'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { AchievementHandler } from '#session/handlers/AchievementHandler'
import type { AchIdInfo } from '#tables/readers/AchievementIDConfig'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { AchievementlevelUpExpConfig } from '#tables/readers/AchievementlevelUpExpConfig'
import { selectPage } from '#widgets/selectPage'

/** After this time the buttons are at their final position. */
const FINGER_DELAY_MS = 100

/** Lists all achievements, and shows the total level with its rewards. */
export class PersonalAchiCom extends MyFuiComponent {
  private txtLv!: FuiTextField
  private txtProg1!: FuiTextField
  private txtProg2!: FuiTextField
  private progLv!: FuiProgressBar
  private lstItem!: FuiList
  private btnNextReward!: PersonalAchiRewardBtn
  private btnBigReward!: PersonalAchiRewardBtn

  private entries: AchIdInfo[] = []

  override onConstruct(): void {
    super.onConstruct()
    this.lstItem.setVirtual()
    this.lstItem.itemRenderer = (index, row) => (row as PersonalAchiItemCom).initData(this.entries[index])
    for (const button of [this.btnNextReward, this.btnBigReward]) {
      // The hand is placed at the cell, because at the corner of the button it would cover the next one.
      const cell = button.getChild('box')
      button.on(PersonalAchiRewardBtn.ADD_FINGER, () => this.scheduleOnce(() => this.addFingerTip(cell, 1), FINGER_DELAY_MS))
      button.on(PersonalAchiRewardBtn.REMOVE_FINGER, () => this.scheduleOnce(() => this.removeFingerTip(cell), FINGER_DELAY_MS))
    }
  }

  /** New achievements stay marked until the page is closed, although the server removes the marks at once. */
  initData(): void {
    this.entries = freshEntries()
    this.updateAllList()
    this.lstItem.scrollToView(0)
    void AchievementHandler.instance.clrInfo()
  }

  /** Updates the rows without sorting them again. */
  updateAllList(): void {
    const record = ownAchievements()
    const { level, exp = 0 } = record
    const needed = AchievementlevelUpExpConfig.inst.getTypeData(level)?.levelUpExp ?? 0
    this.txtLv.text = level
    this.txtProg1.text = exp
    this.txtProg2.text = needed
    this.progLv.value = needed ? (100 * exp) / needed : 100
    selectPage(this, 'full', !needed)

    const rewards = nextRewards(record)
    this.btnNextReward.setReward(RewardKind.Level, rewards[RewardKind.Level])
    this.btnBigReward.setReward(RewardKind.Big, rewards[RewardKind.Big])

    for (const entry of this.entries) AchievementIDConfig.inst.updateAchInfo(record, entry, false)
    this.lstItem.numItems = this.entries.length
  }

  @Click('btnReward')
  onRewards(): void {
    CMD.instance.operlog(LogId.Log_2422)
    openAchiPopup(AchiPopup.Rewards)
  }

  @Click('btnShow')
  onShowcase(): void {
    CMD.instance.operlog(LogId.Log_2423)
    chooseShowcase()
  }
}
