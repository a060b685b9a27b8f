/*
 * Builds the options of a question from its row and marks the chosen one. A tap stores the
 * option's letter, redraws the marks from the stored answer and then tells the window, which turns
 * the page. Since the marks come from the store, an earlier choice shows again when the
 * questionnaire is reopened.
 */
import { QuestionBase } from '#modules/Survey/child/QuestionBase'
import { TestOption } from '#modules/Survey/child/TestOption'
import { FuiGroup } from '#platform/ui/FuiGroup'
import type { QuestionNaireTypeData } from '#tables/readers/QuestionNaireConfig'

/** Names that the UI editor gives. Children that still have one are examples of options. */
const EDITOR_NAME = /^n\d+$/

/**
 * 0 gives A, 2 gives C.
 */
const letterOf = (index: number) => String.fromCharCode('A'.charCodeAt(0) + index)

/** One of several options; the answer is its letter. */
export class SelectQuestion extends QuestionBase {
  /** Places the options. */
  private grpOption!: FuiGroup
  private options: readonly TestOption[] = []

  override onConstruct(): void {
    super.onConstruct()
    // Goes through a copy, because disposing of a child changes the list. Groups are spared, as
    // grpOption is still needed.
    for (const child of [...this.children]) if (EDITOR_NAME.test(child.name) && !(child instanceof FuiGroup)) child.dispose()
  }

  /**
   * Expects a new item: options are added, and those of an earlier call are not removed.
   */
  override setData(row: QuestionNaireTypeData, onChosen: () => void): void {
    super.setData(row, onChosen)
    this.options = (row.option ?? []).map((words, index) => {
      const option = this.addChild(TestOption.create(index + 1, words))
      option.onClick(() => {
        // Has to come before showAnswer, which reads the stored answer back.
        this.storeAnswer(letterOf(index))
        this.showAnswer()
        onChosen()
      })
      option.setPosition(this.grpOption.x, this.grpOption.y)
      option.group = this.grpOption
      return option
    })
    this.showAnswer()
  }

  private showAnswer(): void {
    // At most one letter matches; without an answer none does, and every option is unchecked.
    for (const [index, option] of this.options.entries()) option.setChecked(this.getAnswer() === letterOf(index))
  }
}
