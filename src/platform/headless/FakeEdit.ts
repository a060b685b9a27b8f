import type { EditBox } from '#platform/engine/widgets/EditBox'
import type { EditField, EditPort } from '#platform/ports'
import { Matrix } from '#platform/util/Matrix'

type Handlers = Parameters<EditPort['open']>[1]

/** The system's text field, typed into by a test. */
export class FakeEdit implements EditPort {
  private _open: FakeField | null = null

  open(box: EditBox, on: Handlers): EditField {
    const field = new FakeField(box, on, () => {
      if (this._open === field) this._open = null
    })
    this._open = field
    return field
  }

  get focused(): boolean {
    return this._open !== null
  }

  /** Types the whole text at once, like a committed composition; "\n" at the end is the enter key. */
  type(text: string): void {
    if (!this._open) throw new Error('no text field has the focus')
    this._open.type(text)
  }

  /** The field holds this after one edit, whatever it held before. */
  replace(text: string): void {
    this._open?.setText('')
    this.type(text)
  }

  /** What an input method shows before it commits: nobody hears of it yet. */
  compose(text: string): void {
    if (this._open) this._open.composed = text
  }

  blur(): void {
    this._open?.on.blur()
  }

  /** The field lies above the canvas and takes the presses that fall on it; in canvas pixels. */
  covers(x: number, y: number): boolean {
    return this._open?.covers(x, y) ?? false
  }
}

class FakeField implements EditField {
  composed = ''
  private _text: string
  private readonly _toBox = new Matrix()
  private _width = 0
  private _height = 0

  constructor(
    private readonly _box: EditBox,
    readonly on: Handlers,
    private readonly _onRemove: () => void,
  ) {
    this._text = _box.string
  }

  type(text: string): void {
    const enter = !this._box.multiline && text.endsWith('\n')
    this._commit(enter ? text.slice(0, -1) : text)
    if (enter) this.on.enter()
  }

  setText(text: string): void {
    this._text = text
  }

  place(world: Matrix, width: number, height: number): void {
    this._toBox.copy(world).invert()
    this._width = width
    this._height = height
  }

  covers(x: number, y: number): boolean {
    const at = this._toBox.apply(x, y, { x: 0, y: 0 })
    return at.x >= 0 && at.y >= 0 && at.x <= this._width && at.y <= this._height
  }

  /** Input methods commit what they hold when the field goes. */
  remove(): void {
    this._onRemove()
    this._commit(this.composed)
  }

  private _commit(text: string): void {
    this.composed = ''
    if (!text) return
    this._text += text
    this.on.change(this._text)
  }
}
