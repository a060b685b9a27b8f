import { ports } from '#platform/engine/current'
import { typing } from '#platform/engine/input'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { TextStyle } from '#platform/engine/render/text'
import { placeOver } from '#platform/engine/widgets/place'
import type { EditField } from '#platform/ports'

/**
 * A text that the player can change. While it has the focus the system's own field shows it, else whoever uses
 * the box draws it. Its node tells what happens, with the box as argument: "editing-did-began", "text-changed"
 * (the player's changes only), "editing-return", "editing-did-ended".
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

  get string(): string {
    return this._string
  }

  /** Puts the caret at the end and keeps the focus. */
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
    this.field = ports().edit.open(this, {
      change: (text) => this.typed(text),
      enter: () => this.node.emit('editing-return', this),
      blur: () => this.blur(),
    })
    lateListeners.add(this.place, this)
    this.place()
    this.node.emit('editing-did-began', this)
  }

  /** Gives the keys back to the game; a press beside the field does the same. */
  blur(): void {
    const field = this.field
    if (!field) return
    // Forgotten before it is removed: an input method still delivers text meanwhile, which counts but must not go back into the field.
    this.field = null
    typing.field = null
    lateListeners.remove(this.place, this)
    field.remove()
    this.node.emit('editing-did-ended', this)
  }

  /** A phone's keyboard has a line of its own, which goes on without the node. */
  override onDisable(): void {
    if (!ports().facts.isNative) this.blur()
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

  /** Never through the middle of a character that takes two units. */
  private cut(text: string): string {
    if (this.maxLength <= 0 || text.length <= this.maxLength) return text
    const cut = text.slice(0, this.maxLength)
    return /[\ud800-\udbff]$/.test(cut) ? cut.slice(0, -1) : cut
  }

  private place(): void {
    if (this.field) placeOver(this.node, this.field)
  }
}
