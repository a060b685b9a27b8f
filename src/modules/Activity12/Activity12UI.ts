/*
 * Fills in the conditions that CampSkinPage needs for a skin: enough stars in each camp and a
 * total number of wins. missingIn and otherObstacle return a text for what is lacking, or
 * undefined once the condition is met. The display is redrawn from the record on each refresh,
 * where the icons, badges and debug texts are picked by a camp's index in CAMPS, so their order
 * has to follow that list.
 */
import { DateUtil } from '#common/DateUtil'
import { RoleType } from '#common/define/Enums'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Star2Config } from '#tables/readers/Star2Config'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'
import type { Camp } from '#widgets/features/activity/families/CampSkinPage'
import { CAMPS, CampSkinPage, END_TIME, tickGoal } from '#widgets/features/activity/families/CampSkinPage'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage } from '#widgets/selectPage'

interface SeasonSkin {
  humanStar: number
  ghostStar: number
  winCnt: number
}

interface SeasonSkinArgs {
  needStar: Record<Camp, number>
  needWinCnt: number
  loginDate: string
}

/** The season's skin, for a grade in both camps and a number of wins. */
export class Activity12UI extends CampSkinPage<SeasonSkin, SeasonSkinArgs> {
  protected readonly neitherMetText = '您当前两个阵营的段位都不符合要求哦'
  private txtLoginTime!: FuiObject
  private txtEndTime!: FuiObject
  private txtWinCnt!: FuiObject
  private cboxTask1!: FuiButton
  private cboxTask2!: FuiButton
  private humanIcon!: FuiComponent
  private ghostIcon!: FuiComponent
  private dbgTxtHumanStar!: FuiObject
  private dbgTxtGhostStar!: FuiObject
  private badges: GradeStar[] = []

  protected override initView(): void {
    super.initView()
    this.badges = [this.humanIcon, this.ghostIcon].map((icon) => CommHelper.setGradeStar(icon.getChild('iconContainer')))
  }

  private starsOf(camp: Camp): number {
    // A count that the record doesn't have yet is taken as 0 stars.
    return (camp === RoleType.HUMAN ? this.record.humanStar : this.record.ghostStar) ?? 0
  }

  protected missingIn(camp: Camp): string | undefined {
    return this.starsOf(camp) < this.args.needStar[camp] ? '达到黄金段位' : undefined
  }

  protected override otherObstacle(): string | undefined {
    // With 10 wins needed and 7 won, the text says that 3 are missing. From 10 on the difference
    // is 0 or less and there is no obstacle.
    const missing = this.args.needWinCnt - (this.record.winCnt ?? 0)
    return missing > 0 ? `您当前总胜场还差${missing}场` : undefined
  }

  protected typedWins(): number {
    return Number(this.dbgInputWinCnt.text)
  }

  protected override refresh(): void {
    super.refresh()
    const { needStar, needWinCnt, loginDate } = this.args
    const { winCnt = 0 } = this.record
    const season = StarSeasonConfig.inst.curSeason
    // There may be no current season, and then the end time stays empty.
    this.txtEndTime.text = season ? DateUtil.millisecondsToDate(season.endTimeMs, END_TIME) : ''
    this.txtLoginTime.text = DateUtil.millisecondsToDate(DateUtil.configToMillisecond(loginDate), 'M月d日 h:mm')
    // Ticked if missingIn gives no text for any camp, that is, only when both have their stars.
    tickGoal(this.cboxTask1, !CAMPS.some((camp) => this.missingIn(camp)))
    tickGoal(this.cboxTask2, winCnt >= needWinCnt)
    // Without wins only the goal is shown, such as 10; with 7 wins it reads 7/10.
    this.txtWinCnt.text = winCnt ? `${winCnt}/${needWinCnt}` : needWinCnt
    this.dbgInputWinCnt.text = winCnt
    const dbgTexts = [this.dbgTxtHumanStar, this.dbgTxtGhostStar]
    for (const [i, camp] of CAMPS.entries()) {
      const stars = this.starsOf(camp)
      const icon = [this.humanIcon, this.ghostIcon][i]
      selectPage(icon, 'finished', stars >= needStar[camp])
      // Pages count from 0 and bigID from 1, so a bigID of 3 selects page 2. Stars without a row
      // in the table fall back to page 0.
      selectPage(icon, 'grade', (Star2Config.inst.getDataByStar(stars)?.bigID ?? 1) - 1)
      // The badge stops at the goal: with 30 stars and 20 needed it gets 20, while the debug text
      // below still shows 30/20.
      this.badges[i].setData(i, Math.min(stars, needStar[camp]))
      dbgTexts[i].text = `${stars}/${needStar[camp]}`
    }
  }
}
