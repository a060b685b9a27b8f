import { RectMask } from '#platform/engine/render/RectMask'
import { EditBox } from '#platform/engine/widgets/EditBox'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { registerKind } from '#platform/ui/kinds'
import type { MarkupSpan } from '#platform/ui/text/markup'
import { parseMarkup } from '#platform/ui/text/markup'

/** Colours of prompts without a colour tag of their own, for fields with light and with dark words. */
const PROMPT_ON_NIGHT = 0x7782a8
const PROMPT_ON_PAPER = 0x7a6244

/**
 * Words that the player writes. The system's field shows them while they are edited, this one otherwise; the events
 * of the editing come on the node.
 */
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

  override set text(value: string | number | null | undefined) {
    if (this.isDisposed) return
    this.box.string = String(value ?? '')
    super.text = this.box.string
  }

  /** Shown while there is no text; may hold tags. */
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

  /** 0: no limit. */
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

  /** Starts editing. */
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
    const usual = r + g + b < 384 ? PROMPT_ON_PAPER : PROMPT_ON_NIGHT
    return this.promptSpans.map((span) => ({ ...span, color: span.color ?? usual }))
  }

  /** Comes before the listeners of the game, so that they read the new text. */
  private typed(): void {
    super.text = this.box.string
  }
}

registerKind('inputText', FuiTextInput)
