import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { QuestionNaireTypeData } from '#tables/readers/QuestionNaireConfig'

/** A question. Its answer is kept until the game is closed, so that the player can close the questionnaire and continue later. */
export class QuestionBase extends MyFuiComponent {
  declare quesData: QuestionNaireTypeData
  private labIndex!: FuiObject
  private labAsk!: FuiObject
  /** By the questions' ids. */
  protected readonly answers: Record<string, string> = MVCMgr.inputCacheProxy.surveyAnswers

  /** `_onChosen`: the player has picked an option. */
  setData(row: QuestionNaireTypeData, _onChosen: () => void): void {
    this.quesData = row
    this.labIndex.text = this.labelOf(row)
    this.labAsk.text = Tagged.of(row.title)
  }

  protected labelOf({ questionID }: QuestionNaireTypeData): string {
    return `${questionID}.`
  }

  getAnswer(): string {
    return this.answers[this.quesData.id] ?? ''
  }

  protected storeAnswer(answer: string): void {
    this.answers[this.quesData.id] = answer
  }
}
