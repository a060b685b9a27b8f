/*
 * Shows a skin whose goal is a number of wins in each camp, and passes the claim on to
 * CampSkinPage. Wins and goals are pairs, read at camp - 1, and winsIn caps the wins at the goal.
 * The missing text, labels and ticks build on that capped pair, which is why a camp counts as
 * finished when both numbers are equal.
 */
import { DateUtil } from '#common/DateUtil'
import { RoleType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Camp } from '#widgets/features/activity/families/CampSkinPage'
import { CAMPS, CampSkinPage, END_TIME, tickGoal } from '#widgets/features/activity/families/CampSkinPage'
import { progressText } from '#widgets/features/activity/TaskPage'
import { AT_ORIGIN } from '#widgets/features/roles/RoleFigure'
import { selectPage } from '#widgets/selectPage'

const SHOWN_SKIN = 10502

/** A skin for new players who have won in both camps. Its lists hold the wins as human first, then those as ghost. */
export class Activity15UI extends CampSkinPage<{ winCnt: number[]; endTime: number }, { needWinCnt: number[] }> {
  protected readonly neitherMetText = '您当前两个阵营的胜场都不符合要求哦'
  protected override readonly fitsCell = false
  private txtEndTime!: FuiObject
  private dbContainer!: FuiComponent

  private get wins(): number[] {
    // A record without counts stands for no wins in either camp.
    return this.record.winCnt ?? [0, 0]
  }

  /** No more than are needed. */
  private winsIn(camp: Camp): { wins: number; need: number } {
    // Camps count from 1, so camp 2 reads index 1. With 5 wins and a goal of 3, the result is 3
    // and 3.
    const need = this.args.needWinCnt[camp - 1]
    return { wins: Math.min(this.wins[camp - 1], need), need }
  }

  protected missingIn(camp: Camp): string | undefined {
    const { wins, need } = this.winsIn(camp)
    return wins < need ? `再获胜${need - wins}场` : undefined
  }

  protected typedWins(): number[] | undefined {
    // Takes exactly two whole numbers in brackets, the form that refresh writes: "[3, 1]" gives 3
    // and 1. The slice drops the match as a whole, and other text gives undefined.
    return /^\[\s*(\d+)\s*,\s*(\d+)\s*\]$/.exec(String(this.dbgInputWinCnt.text).trim())?.slice(1).map(Number)
  }

  override onStartUp(): void {
    super.onStartUp()
    this.showFigure(this.dbContainer, SHOWN_SKIN, AT_ORIGIN)
  }

  protected override refresh(): void {
    super.refresh()
    const { endTime } = this.record
    // Without an end time in the record the text stays empty.
    this.txtEndTime.text = endTime ? DateUtil.millisecondsToDate(DateUtil.stampToDate(endTime).getTime(), END_TIME) : ''
    this.dbgInputWinCnt.text = JSON.stringify(this.wins)
    for (const camp of CAMPS) {
      const { wins, need } = this.winsIn(camp)
      const name = camp === RoleType.HUMAN ? 'Human' : 'Ghost'
      // The names of the children are put together from the camp, so the skin has to hold a label,
      // a text and a check box for both Human and Ghost.
      const label = this.getChildRecursive<FuiComponent>(`lbl${name}WinCnt`)
      label.text = wins
      selectPage(label, 'finished', wins === need)
      this.getChildRecursive(`txt${name}WinCnt`).text = progressText(wins, need)
      tickGoal(this.getChildRecursive(`cbox${name}`), wins === need)
    }
  }

  protected override doGetReward(): void {
    this.logClaim()
    super.doGetReward()
  }
}
