import { DateUtil } from '#common/DateUtil'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Camp } from '#widgets/features/activity/families/CampSkinPage'
import { CampSkinPage, END_TIME } from '#widgets/features/activity/families/CampSkinPage'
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
    return this.record.winCnt ?? [0, 0]
  }

  protected missingIn(camp: Camp): string | undefined {
    const missing = this.args.needWinCnt[camp - 1] - this.wins[camp - 1]
    return missing > 0 ? `再获胜${missing}场` : undefined
  }

  protected typedWins(): number[] | undefined {
    return /^\[\s*(\d+)\s*,\s*(\d+)\s*\]$/.exec(String(this.dbgInputWinCnt.text).trim())?.slice(1).map(Number)
  }

  override onStartUp(): void {
    super.onStartUp()
    this.showFigure(this.dbContainer, SHOWN_SKIN, AT_ORIGIN)
  }

  protected override refresh(): void {
    super.refresh()
    const { endTime } = this.record
    this.txtEndTime.text = endTime ? DateUtil.millisecondsToDate(endTime * 1000, END_TIME) : ''
    this.dbgInputWinCnt.text = JSON.stringify(this.wins)
    for (const [i, camp] of ['Human', 'Ghost'].entries()) {
      const need = this.args.needWinCnt[i]
      const wins = Math.min(this.wins[i], need)
      const label = this.getChildRecursive<FuiComponent>(`lbl${camp}WinCnt`)
      label.text = wins
      selectPage(label, 'finished', wins === need)
      this.getChildRecursive(`txt${camp}WinCnt`).text = progressText(wins, need)
      this.getChildRecursive<FuiButton>(`cbox${camp}`).selected = wins === need
    }
  }

  protected override doGetReward(): void {
    this.logClaim()
    super.doGetReward()
  }
}
