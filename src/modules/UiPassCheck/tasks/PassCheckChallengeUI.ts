/*
 * Fills the season tab with the level, the challenge rows and the totals, read anew from the pass
 * model on each update.
 */
import { PassTab } from '#modules/UiPassCheck/PassTab'
import type { PassCheckChallengeItem } from '#modules/UiPassCheck/tasks/PassCheckChallengeItem'
import type { FuiList } from '#platform/ui/FuiList'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'

/** Tasks for the whole season. The player has to claim their rewards himself. */
export class PassCheckChallengeUI extends PassTab {
  private itemList!: FuiList

  override updateData(): void {
    const { pass, season, challengeTaskList, hasFinishNum, challengeMaxNum } = PassCheckModel.inst
    this.showLevel()
    // The renderer is replaced before numItems is set, so the rows are drawn from the list read in
    // this update.
    this.itemList.itemRenderer = (index, cell: PassCheckChallengeItem) => cell.setChallengeItem(challengeTaskList[index])
    this.itemList.numItems = challengeTaskList.length
    this.getChild('txtChallenge').text = hasFinishNum
    this.getChild('txtMaxNum').text = challengeMaxNum
    // A season number of 0 or none is shown as S1.
    this.getChild('txtSeasonTIme').text = `S${pass.vs || 1}赛季 ${season?.seasonTime ?? ''}`
  }
}
