import type { EditBox } from '#platform/engine/widgets/EditBox'
import type { EditField, EditPort } from '#platform/ports'
import { Matrix } from '#platform/util/Matrix'

type Handlers = Parameters<EditPort['open']>[1]

/** The system's text field. Tests type into it. */
export class FakeEdit implements EditPort {
  private openField: FakeField | null = null

  open(box: EditBox, on: Handlers): EditField {
    const field = new FakeField(box, on, () => {
      if (this.openField === field) this.openField = null
    })
    this.openField = field
    return field
  }

  get focused(): boolean {
    return this.openField !== null
  }

  /** Types a text in one event, as an input method does. "\n" at the end presses enter. */
  type(text: string): void {
    if (!this.openField) throw new Error('no text field has the focus')
    this.openField.type(text)
  }

  /** Replaces the whole text in one event. */
  replace(text: string): void {
    this.openField?.setText('')
    if (text) this.type(text)
    else this.openField?.on.change('')
  }

  /** Shows text as an input method does before it is confirmed. The game isn't told of it yet. */
  compose(text: string): void {
    if (this.openField) this.openField.composed = text
  }

  blur(): void {
    this.openField?.on.blur()
  }

  /** Whether the field is at this point (canvas pixels), where it takes the presses. */
  covers(x: number, y: number): boolean {
    return this.openField?.covers(x, y) ?? false
  }
}

class FakeField implements EditField {
  composed = ''
  private text: string
  private readonly toBox = new Matrix()
  private width = 0
  private height = 0

  constructor(
    private readonly box: EditBox,
    readonly on: Handlers,
    private readonly onRemove: () => void,
  ) {
    this.text = box.string
  }

  type(text: string): void {
    const enter = !this.box.multiline && text.endsWith('\n')
    this.commit(enter ? text.slice(0, -1) : text)
    if (enter) this.on.enter()
  }

  setText(text: string): void {
    this.text = text
  }

  place(world: Matrix, width: number, height: number): void {
    this.toBox.copy(world).invert()
    this.width = width
    this.height = height
  }

  covers(x: number, y: number): boolean {
    const at = this.toBox.apply(x, y, { x: 0, y: 0 })
    return at.x >= 0 && at.y >= 0 && at.x <= this.width && at.y <= this.height
  }

  /** Input methods confirm their text when the field is removed. */
  remove(): void {
    this.onRemove()
    this.commit(this.composed)
  }

  private commit(text: string): void {
    this.composed = ''
    if (!text) return
    this.text += text
    this.on.change(this.text)
  }
}
