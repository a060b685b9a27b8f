import { StringUtil } from '#common/StringUtil'
import { BindFuiNameToMember } from '#framework/module/bindings'
import type { UIInputText } from '#framework/ui/UIInputText'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiRichText } from '#platform/ui/FuiRichText'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'

/** Words that the server has found in a text. `last` is the index of a word's last character. */
export interface SensitiveWords {
  maskWords: { pos: [first: number, last: number] }[]
}

const FORBIDDEN_COLOR = '#ff0000'

/** An input that shows forbidden words in red while it isn't edited. */
export class UIInputText2 extends FuiComponent {
  inputTxt!: UIInputText
  title!: FuiRichText
  private isEdited = false
  /** The text whose forbidden words are marked. The marks last until it changes, because the server may answer before the editing ends. */
  private markedText: string | null = null

  onEditingDidBegan: UIInputText['onEditingDidBegan'] = () => {}
  onEditingDidEnded: UIInputText['onEditingDidEnded'] = () => {}

  override onConstruct(): void {
    super.onConstruct()
    BindFuiNameToMember(this, this)
    this.inputTxt.onEditingDidBegan = () => this.began()
    this.inputTxt.onEditingDidEnded = () => this.ended()
    this.title.visible = false
    // It lies over the input, which has to get the taps.
    this.title.touchable = false
  }

  override get text(): string {
    return this.inputTxt.text
  }

  override set text(value: TextValue) {
    this.inputTxt.text = value
    this.showPlain()
    // An empty field shows its prompt, which belongs to the input.
    if (this.text === '') this.showTitle(false)
  }

  get promptText(): string {
    return this.inputTxt.promptText
  }

  set promptText(value: string) {
    this.inputTxt.promptText = value
  }

  get onTextChange(): UIInputText['onTextChange'] {
    return this.inputTxt.onTextChange
  }

  set onTextChange(hook: UIInputText['onTextChange']) {
    this.inputTxt.onTextChange = hook
  }

  get onEditingReturn(): UIInputText['onEditingReturn'] {
    return this.inputTxt.onEditingReturn
  }

  set onEditingReturn(hook: UIInputText['onEditingReturn']) {
    this.inputTxt.onEditingReturn = hook
  }

  /** Only focuses the input: focusing this component too would end a running edit and move the caret to the end. */
  override requestFocus(): void {
    this.inputTxt.requestFocus()
  }

  /** Marks the words that the server refused; without results the text has no marks. */
  setSensitiveWord(results?: readonly SensitiveWords[] | null): void {
    if (!results) {
      this.showPlain()
      return
    }
    const marks = results.flatMap(({ maskWords }) => maskWords.map(({ pos }) => pos)).sort((a, b) => a[0] - b[0])
    if (marks.length === 0) return
    this.title.text = markWords(this.text, marks)
    this.markedText = this.text
    // The text may have been dictated or kept from an earlier time, and then the input still shows it.
    if (!this.isEdited) this.showTitle(true)
  }

  /** Either the title or the input shows the text. */
  private showTitle(isShown: boolean): void {
    this.title.visible = isShown
    this.inputTxt.alpha = isShown ? 0 : 1
  }

  private showPlain(): void {
    this.title.text = this.text
    this.markedText = null
  }

  private began(): void {
    this.isEdited = true
    this.showTitle(false)
    this.onEditingDidBegan(this.text, this.inputTxt)
  }

  private ended(): void {
    this.isEdited = false
    if (this.text !== this.markedText) this.showPlain()
    this.showTitle(this.text !== '')
    this.onEditingDidEnded(this.text, this.inputTxt)
  }
}

/** `marks` in the order of their beginnings; they may overlap. */
function markWords(text: string, marks: readonly (readonly [number, number])[]): Tagged {
  const parts: TextValue[] = []
  let end = 0
  for (const [first, last] of marks) {
    if (last < end) continue
    const start = Math.max(first, end)
    parts.push(text.slice(end, start), StringUtil.toUbbHEX(text.slice(start, last + 1), FORBIDDEN_COLOR))
    end = last + 1
  }
  return Tagged.join([...parts, text.slice(end)])
}
