import type { EditBox } from '#platform/engine/widgets/EditBox'
import type { EditField, EditPort } from '#platform/ports'

type Handlers = Parameters<EditPort['open']>[1]

/** The system's text field, typed into by a test. */
export class FakeEdit implements EditPort {
  private _open: { text: string; limit: number; on: Handlers } | null = null

  open(box: EditBox, on: Handlers): EditField {
    const field = { text: box.string, limit: box.maxLength > 0 ? box.maxLength : Number.POSITIVE_INFINITY, on }
    this._open = field
    return {
      setText: (text) => {
        field.text = text
      },
      place() {},
      remove: () => {
        if (this._open === field) this._open = null
      },
    }
  }

  get focused(): boolean {
    return this._open !== null
  }

  /** As after a committed composition: the whole text at once, one event. "\n" is the enter key. */
  type(text: string): void {
    const field = this._open
    if (!field) throw new Error('no text field has the focus')
    const words = text.replace(/\n$/, '')
    if (words) {
      field.text = [...field.text, ...words].slice(0, field.limit).join('')
      field.on.change(field.text)
    }
    if (text.endsWith('\n')) field.on.enter()
  }

  blur(): void {
    this._open?.on.blur()
  }
}
