/*
 * Takes a free answer and stores it on every change, so nothing has to be collected when the
 * window closes. Text over the limit is refused as a whole, and the field goes back to the last
 * stored answer: 400 Chinese characters count 800 and are kept, 401 count 802 and are not.
 */
import { StringUtil } from '#common/StringUtil'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import { QuestionBase } from '#modules/Survey/child/QuestionBase'
import type { QuestionNaireTypeData } from '#tables/readers/QuestionNaireConfig'

/** A Chinese character counts twice. */
const MAX_LENGTH = 800

/** A question that is answered in the player's own words. */
export class SelectAnswer extends QuestionBase {
  private txtInput!: UIInputText

  override setData(row: QuestionNaireTypeData, onChosen: () => void): void {
    super.setData(row, onChosen)
    // Restores the stored answer before the handler is attached.
    this.txtInput.text = this.getAnswer()
    this.txtInput.onTextChange = (text) => this.onInput(text)
  }

  private onInput(text: string): void {
    if (StringUtil.getLength(text) <= MAX_LENGTH) {
      this.storeAnswer(text)
      return
    }
    Toasts.show('输入字数已达上限')
    this.txtInput.text = this.getAnswer()
  }
}
