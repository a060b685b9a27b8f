import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { announceCard } from '#modules/MonthCard/announceCard'
import { MonthCardUI } from '#modules/MonthCard/MonthCardUI'
import { MonthRewardItem } from '#modules/MonthCard/MonthRewardItem'
import { CMD } from '#net/CMD'
import { RewardCard } from '#tables/readers/MonthCardConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { StoreMonthGiveItem } from '#widgets/features/shop/recharge/StoreMonthGiveItem'

/** The module's number in the statistics of the lobby's icons. */
const ICON = 2

/** The three cards side by side. */
export class MonthCardWindow extends ActivityPage {
  private weekCom!: MonthCardUI
  private monthCom!: MonthCardUI
  private seasonCom!: MonthCardUI

  protected override initComponents(): void {
    for (const item of ['WeekCom', 'MonthCom', 'SeasonCom']) this.registerComponent(item, MonthCardUI)
    this.registerComponent('giveItem', StoreMonthGiveItem)
    this.registerComponent('RewardItem', MonthRewardItem)
  }

  protected override initView(): void {
    super.initView()
    const entrance = this.findTransition('startT')
    if (entrance) entrance.autoPlay = false
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3703)
    CMD.instance.staticsIcon(ICON)
    this.weekCom.setDayRewardData(RewardCard.Week)
    this.monthCom.setDayRewardData(RewardCard.Month)
    this.seasonCom.setDayRewardData(RewardCard.Season)
    super.onStartUp()
  }

  protected refresh(): void {
    for (const card of [this.weekCom, this.monthCom, this.seasonCom]) card.updateData()
  }

  $USER_DATA_UPDATE(): void {
    this.refresh()
  }

  $BUY_MONTH_WEEK_SUCC({ channel }: { channel: number }): void {
    announceCard(Number(channel), () => !ModuleMgr.moduleIsOpen(UIDefine.MonthCard))
  }
}
