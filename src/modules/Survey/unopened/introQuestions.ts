/** The questions of the introduction window. Each begins without an answer, and has its row's id as label. */
import { SelectAnswer as StoredAnswer } from '#modules/Survey/child/SelectAnswer'
import { SelectQuestion as StoredQuestion } from '#modules/Survey/child/SelectQuestion'
import type { QuestionNaireTypeData } from '#tables/readers/QuestionNaireConfig'

export class SelectQuestion extends StoredQuestion {
  protected override readonly answers: Record<string, string> = {}

  protected override labelOf({ id }: QuestionNaireTypeData): string {
    return `${id}.`
  }
}

export class SelectAnswer extends StoredAnswer {
  protected override readonly answers: Record<string, string> = {}

  protected override labelOf({ id }: QuestionNaireTypeData): string {
    return `${id}.`
  }
}
