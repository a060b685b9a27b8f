import { QuestionBase } from '#modules/Survey/child/QuestionBase'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { QuestionNaireTypeData } from '#tables/readers/QuestionNaireConfig'
import { selectPage } from '#widgets/selectPage'

const letterOf = (index: number) => String.fromCharCode('A'.charCodeAt(0) + index)

/** One of several options; the answer is its letter. */
export class SelectQuestion extends QuestionBase {
  private grpOption!: FuiList

  override setData(row: QuestionNaireTypeData, onChosen: () => void): void {
    super.setData(row, onChosen)
    const options = row.option ?? []
    this.grpOption.itemRenderer = (index, option: FuiComponent) => {
      option.getChild('labOption').text = options[index]
      selectPage(option, 'bg', index % 2)
      selectPage(option, 'check', this.getAnswer() === letterOf(index))
    }
    this.grpOption.numItems = options.length
    this.grpOption.onItemClick((option: FuiObject) => {
      this.storeAnswer(letterOf(this.grpOption.getChildIndex(option)))
      this.grpOption.refresh()
      onChosen()
    })
  }
}
