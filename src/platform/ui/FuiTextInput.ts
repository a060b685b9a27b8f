import { RectMask } from '#platform/engine/render/RectMask'
import { EditBox } from '#platform/engine/widgets/EditBox'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { registerKind } from '#platform/ui/kinds'
import type { MarkupSpan } from '#platform/ui/text/markup'
import { parseMarkup } from '#platform/ui/text/markup'
import type { TextValue } from '#platform/ui/text/Tagged'

/** Colours of prompts without a colour tag, for fields with light and with dark text. */
const PROMPT_ON_DARK = 0x7782a8
const PROMPT_ON_LIGHT = 0x7a6244

/** A text that the player can edit. While it is edited, a text field of the system shows it. The events of editing are sent by the node. */
export class FuiTextInput extends FuiTextField {
  private readonly box: EditBox
  private _promptText = ''
  private promptSpans: readonly MarkupSpan[] = []

  constructor() {
    super()
    this.box = this.node.addComponent(EditBox)
    // Long lines end at the field.
    this.node.addComponent(RectMask)
    this.touchable = true
    this.autoSize = 'none'
    this.node.on('text-changed', this.typed, this)
    this.node.on('editing-did-began', this.fuiRefresh, this)
    this.node.on('editing-did-ended', this.fuiRefresh, this)
    this.on(FuiEvents.TOUCH_END, this.requestFocus, this)
  }

  override get text(): string {
    return super.text
  }

  override set text(value: TextValue) {
    if (this.isDisposed) return
    this.box.string = String(value ?? '')
    super.text = this.box.string
  }

  /** Shown while the text is empty. May contain tags. */
  get promptText(): string {
    return this._promptText
  }

  set promptText(value: string) {
    if (value === this._promptText) return
    this._promptText = value
    this.promptSpans = parseMarkup(value)
    this.box.promptText = this.promptSpans.map((span) => span.text).join('')
    this.fuiRefresh()
  }

  /** 0 for no limit. */
  get maxLength(): number {
    return this.box.maxLength
  }

  set maxLength(value: number) {
    this.box.maxLength = value
  }

  get multiline(): boolean {
    return this.box.multiline
  }

  set multiline(value: boolean) {
    this.box.multiline = value
  }

  /** Begins editing. */
  override requestFocus(): void {
    this.box.style = this.fuiLook.style
    this.box.focus()
  }

  blur(): void {
    this.box.blur()
  }

  protected override fuiSpans(): readonly MarkupSpan[] {
    if (this.box.focused) return []
    if (this.text !== '') return super.fuiSpans()
    const { r, g, b } = this.color
    const usual = r + g + b < 384 ? PROMPT_ON_LIGHT : PROMPT_ON_DARK
    return this.promptSpans.map((span) => ({ ...span, color: span.color ?? usual }))
  }

  /** Called before the game's listeners, so that these read the new text. */
  private typed(): void {
    super.text = this.box.string
  }
}

registerKind('inputText', FuiTextInput)
