import type { KeyInput } from '#platform/engine/input'
import type { FakeEdit } from '#platform/headless/FakeEdit'
import type { InputPort, PointerInput, WheelInput } from '#platform/ports'

/** Canvas pixels from the top left, as a browser gives them. */
export class FakeInput implements InputPort {
  private _pointer: ((e: PointerInput) => void) | null = null
  private _wheel: ((e: WheelInput) => void) | null = null
  private _key: ((type: 'down' | 'up', e: KeyInput) => void) | null = null
  private readonly _buttons = new Map<number, { x: number; y: number; button: number }>()
  private _lastId = 0

  constructor(private readonly _edit: FakeEdit) {}

  onPointer(fn: (e: PointerInput) => void): void {
    this._pointer = fn
  }

  onWheel(fn: (e: WheelInput) => void): void {
    this._wheel = fn
  }

  onKey(fn: (type: 'down' | 'up', e: KeyInput) => void): void {
    this._key = fn
  }

  press(x: number, y: number, button = 0): number {
    const id = ++this._lastId
    if (this._edit.covers(x, y)) return id
    this._buttons.set(id, { x, y, button })
    this._pointer?.({ type: 'down', id, x, y, button })
    return id
  }

  move(id: number, x: number, y: number): void {
    const held = this._buttons.get(id)
    if (!held) return
    held.x = x
    held.y = y
    this._pointer?.({ type: 'move', id, x, y, button: held.button })
  }

  release(id: number): void {
    this._end('up', id)
  }

  /** The system takes the finger away. */
  cancel(id: number): void {
    this._end('cancel', id)
  }

  tap(x: number, y: number): void {
    this.release(this.press(x, y))
  }

  /** `id`: of a press whose end got lost. */
  hover(x: number, y: number, id = 0): void {
    this._pointer?.({ type: 'hover', id, x, y, button: -1 })
  }

  wheel(x: number, y: number, dx: number, dy: number): void {
    this._wheel?.({ x, y, dx, dy })
  }

  key(type: 'down' | 'up', keyCode: number): void {
    this._key?.(type, { keyCode, which: keyCode, charCode: 0, repeat: false })
  }

  /** Into the focused field, with its events. */
  type(text: string): void {
    this._edit.type(text)
  }

  private _end(type: 'up' | 'cancel', id: number): void {
    const held = this._buttons.get(id)
    if (!held) return
    this._buttons.delete(id)
    this._pointer?.({ type, id, ...held })
  }
}
