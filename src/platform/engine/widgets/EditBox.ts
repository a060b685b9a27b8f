import { ports } from '#platform/engine/current'
import { input, typing } from '#platform/engine/input'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { TextStyle } from '#platform/engine/render/text'
import { placeOver } from '#platform/engine/widgets/place'
import type { EditField } from '#platform/ports'

/**
 * A text that the player can edit. While it has the focus, a text field of the system lies over its node; otherwise
 * whoever uses the box draws the text. The node emits, with the box as argument: "editing-did-began", "text-changed"
 * (only for the player's changes), "editing-return", "editing-did-ended".
 */
export class EditBox extends NodeComponent {
  promptText = ''
  /** 0: no limit. */
  maxLength = 0
  multiline = false
  password = false
  style: TextStyle = { font: '', size: 20, color: 0xffffff }
  private _string = ''
  private field: EditField | null = null
  private stopWatching: (() => void) | undefined

  get string(): string {
    return this._string
  }

  set string(text: string) {
    const fitting = this.cut(text)
    if (fitting === this._string) return
    this._string = fitting
    this.field?.setText(fitting)
  }

  get focused(): boolean {
    return this.field !== null
  }

  focus(): void {
    if (this.field || !this.enabled || !this.node?.activeInHierarchy) return
    typing.field?.blur()
    typing.field = this
    this.stopWatching = input.onTouchBeside([], 'any end', () => this.blur())
    this.field = ports().edit.open(this, {
      change: (text) => this.typed(text),
      enter: () => this.node.emit('editing-return', this),
      blur: () => this.blur(),
    })
    lateListeners.add(this.place, this)
    this.place()
    this.node.emit('editing-did-began', this)
  }

  /** Ends the editing. A touch beside the field does the same, when the finger leaves. */
  blur(): void {
    const field = this.field
    if (!field) return
    // Cleared first, because an input method still sends its last text while the field is removed. That text counts, but must not be written back.
    this.field = null
    typing.field = null
    this.stopWatching?.()
    lateListeners.remove(this.place, this)
    field.remove()
    this.node.emit('editing-did-ended', this)
  }

  override onDisable(): void {
    this.blur()
  }

  protected override engRemoved(): void {
    this.blur()
  }

  private typed(text: string): void {
    const fitting = this.cut(text)
    if (fitting !== text) this.field?.setText(fitting)
    if (fitting === this._string) return
    this._string = fitting
    this.node.emit('text-changed', this)
  }

  /** Doesn't split a character that takes two code units. */
  private cut(text: string): string {
    if (this.maxLength <= 0 || text.length <= this.maxLength) return text
    const cut = text.slice(0, this.maxLength)
    return /[\ud800-\udbff]$/.test(cut) ? cut.slice(0, -1) : cut
  }

  private place(): void {
    if (this.field) placeOver(this.node, this.field)
  }
}
