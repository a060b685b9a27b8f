/*
 * Turns a player's results into score lines and fills the fixed rows of a panel with them.
 * `linesOf` keeps the list within the number of rows, `fillRows` hands the lines out, and the
 * caller then draws the returned rows with a growing share. A row must have its data before it is
 * drawn, since `draw` scales the stored numbers.
 */
import { RoleType } from '#common/define/Enums'
import type { SettlementUser } from '#common/define/settlement'
import { Log } from '#common/Log'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { counted } from '#widgets/features/results/CountUp'
import type { ScoreLine } from '#widgets/features/results/scoreLines'
import { eventLines, skillLine } from '#widgets/features/results/scoreLines'
import { selectPage } from '#widgets/selectPage'

const ROWS = 6

/** A row whose numbers are counted up together with the total. `share` goes from 0 to 1. */
export interface CountingRow {
  draw(share: number): void
}

export class EvaluateItem extends MyFuiComponent implements CountingRow {
  private txt!: FuiTextField
  private tfCnt!: FuiTextField
  private tfScore!: FuiTextField
  private unitTxt!: FuiTextField
  private progressBar!: FuiProgressBar

  declare private line: ScoreLine

  setData(line: ScoreLine): void {
    this.line = line
    this.txt.text = line.name
    this.unitTxt.text = line.unit
    // A line without a maximum still gives the bar a range above 0.
    this.progressBar.max = line.maxScore || 1
  }

  draw(share: number): void {
    const { count, score, maxScore } = this.line
    this.tfCnt.text = counted(count, share)
    this.tfScore.text = counted(score, share)
    this.progressBar.value = score * share
    // The mark waits for the end of the count: with 20 of 20 points, a share of 0.5 puts the bar
    // at 10 without the mark, and 1 sets it.
    selectPage(this, 'isMax', share === 1 && maxScore > 0 && score >= maxScore)
  }
}

export class HuntingEvaluateItem extends MyFuiComponent implements CountingRow {
  private contentCom!: FuiComponent
  private indexTxt!: FuiTextField
  private scoreTxt!: FuiTextField
  private progressBar!: FuiProgressBar

  private score = 0

  setData({ score, roleType }: { score: number; roleType: RoleType }, round: number, total: number): void {
    this.score = score
    this.indexTxt.text = round
    this.progressBar.max = Math.max(1, total)
    selectPage(this.contentCom, 'c1', roleType === RoleType.HUMAN ? 1 : 2)
  }

  draw(share: number): void {
    // A score of 0 or less is written as it is and not counted up. At -5 the text reads -5
    // throughout and the bar stays at 0.
    this.scoreTxt.text = this.score > 0 ? counted(this.score, share) : this.score
    this.progressBar.value = Math.max(0, this.score * share)
  }
}

/** The lines for the player's events, and a last one for his skills. */
export function linesOf(user: SettlementUser): ScoreLine[] {
  const events = eventLines(user)
  if (events.length >= ROWS) Log.e('Evaluate', '[配置表错误] 评分项目超过上限，请检查evaluate.csv')
  // The last row is kept for the skills. Of seven events the first five remain, which makes six
  // lines.
  return [...events.slice(0, ROWS - 1), skillLine(user)]
}

/** Fills the rows and hides those that are left over. Returns the rows that show a line. */
export function fillRows(holder: FuiComponent, lines: readonly ScoreLine[]): EvaluateItem[] {
  // The holder needs children named `evaluate1` to `evaluate6`.
  const rows = Array.from({ length: ROWS }, (_, i) => holder.getChild<EvaluateItem>(`evaluate${i + 1}`))
  for (const [i, row] of rows.entries()) {
    row.visible = i < lines.length
    if (row.visible) row.setData(lines[i])
  }
  return rows.slice(0, lines.length)
}
