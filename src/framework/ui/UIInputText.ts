import { EventDefine } from '#common/define/EventDefine'
import { bindToKind } from '#framework/load/uiClasses'
import { timers } from '#platform/engine/time'
import { FuiTextInput } from '#platform/ui/FuiTextInput'
import type { ObjectData } from '#platform/ui/format'

type InputCallback = (text: string, input: UIInputText) => void

/** The class of all text inputs. Whoever uses one sets the functions that it calls. */
export class UIInputText extends FuiTextInput {
  onTextChange: InputCallback = () => {}
  onEditingDidBegan: InputCallback = () => {}
  onEditingDidEnded: InputCallback = () => {}
  onEditingReturn: InputCallback = () => {}
  /** The prompt that is shown while the input isn't edited. */
  private prompt = ''

  constructor() {
    super()
    this.node.on(EventDefine.EDITING_TEXT_CHANGED, () => this.onTextChange(this.text, this))
    this.node.on(EventDefine.EDITING_DID_BEGAN, this.began, this)
    this.node.on(EventDefine.EDITING_DID_ENDED, this.ended, this)
    this.node.on(EventDefine.EDITING_RETURN, this.returned, this)
  }

  /** Sets the prompt for now and for after the next editing. */
  set promptTextBak(text: string) {
    this.promptText = text
    this.prompt = text
  }

  protected override setup(data: ObjectData): void {
    super.setup(data)
    this.prompt = this.promptText
  }

  private began(): void {
    this.onEditingDidBegan(this.text, this)
    if (this.prompt) this.promptText = ''
  }

  private ended(): void {
    this.onEditingDidEnded(this.text, this)
    if (this.prompt) this.promptText = this.prompt
  }

  private returned(): void {
    this.onEditingReturn(this.text, this)
    // Delayed, because the input still needs the event of the key that ended the line.
    timers.once(() => this.blur(), 1)
  }
}

bindToKind('inputText', UIInputText)
