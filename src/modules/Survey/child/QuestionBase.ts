import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { QuestionNaireTypeData } from '#tables/readers/QuestionNaireConfig'

/** A question. Its answer is kept for the run, so that a questionnaire that was closed half-way goes on where it was. */
export class QuestionBase extends MyFuiComponent {
  declare quesData: QuestionNaireTypeData
  private labIndex!: FuiObject
  private labAsk!: FuiObject

  /** `_chosen`: the player has picked an option. */
  setData(row: QuestionNaireTypeData, _chosen: () => void): void {
    this.quesData = row
    this.labIndex.text = `${row.questionID}.`
    this.labAsk.text = row.title
  }

  getAnswer(): string {
    return MVCMgr.inputCacheProxy.surveyAnswers[this.quesData.id] ?? ''
  }

  protected keep(answer: string): void {
    MVCMgr.inputCacheProxy.surveyAnswers[this.quesData.id] = answer
  }
}
