import { BaseHandler } from '#net/BaseHandler'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'

/** Questionnaires. */
export class QuestionHandler extends BaseHandler {
  static readonly instance = new QuestionHandler()
  protected override prefix = 'WispwoldArea.questionHandler.'

  /** `answer`: by question. `emailRid`: the mail that led to it. */
  commitAnswer(answer: Record<string, unknown>, questionType: number, emailRid: string | null = null): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('commitAnswer', { answer, questionType, emailRid }))
  }

  /** Sets a bit of the player's progress. */
  setIndex(id: number, questionType: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('setIndex', { id, questionType }))
  }
}
