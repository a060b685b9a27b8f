import type { KeyInput } from '#platform/engine/input'
import type { FakeEdit } from '#platform/headless/FakeEdit'
import type { InputPort, PointerInput, WheelInput } from '#platform/ports'

/** Sends input as a browser does. Positions are canvas pixels from the top left. */
export class FakeInput implements InputPort {
  private pointer: ((e: PointerInput) => void) | null = null
  private wheelListener: ((e: WheelInput) => void) | null = null
  private keyListener: ((type: 'down' | 'up', e: KeyInput) => void) | null = null
  private readonly buttons = new Map<number, { x: number; y: number; button: number }>()
  private lastId = 0

  constructor(private readonly edit: FakeEdit) {}

  onPointer(fn: (e: PointerInput) => void): void {
    this.pointer = fn
  }

  onWheel(fn: (e: WheelInput) => void): void {
    this.wheelListener = fn
  }

  onKey(fn: (type: 'down' | 'up', e: KeyInput) => void): void {
    this.keyListener = fn
  }

  press(x: number, y: number, button = 0): number {
    const id = ++this.lastId
    if (this.edit.covers(x, y)) return id
    this.buttons.set(id, { x, y, button })
    this.pointer?.({ type: 'down', id, x, y, button })
    return id
  }

  move(id: number, x: number, y: number): void {
    const held = this.buttons.get(id)
    if (!held) return
    held.x = x
    held.y = y
    this.pointer?.({ type: 'move', id, x, y, button: held.button })
  }

  release(id: number): void {
    this.end('up', id)
  }

  /** Ends a press as the system does when it takes the finger for itself. */
  cancel(id: number): void {
    this.end('cancel', id)
  }

  tap(x: number, y: number): void {
    this.release(this.press(x, y))
  }

  /** `id`: of a press whose end the browser has missed. */
  hover(x: number, y: number, id = 0): void {
    this.pointer?.({ type: 'hover', id, x, y, button: -1 })
  }

  wheel(x: number, y: number, dx: number, dy: number): void {
    this.wheelListener?.({ x, y, dx, dy })
  }

  key(type: 'down' | 'up', keyCode: number): void {
    this.keyListener?.(type, { keyCode, which: keyCode, charCode: 0, repeat: false })
  }

  /** Types into the focused field, with all events. */
  type(text: string): void {
    this.edit.type(text)
  }

  private end(type: 'up' | 'cancel', id: number): void {
    const held = this.buttons.get(id)
    if (!held) return
    this.buttons.delete(id)
    this.pointer?.({ type, id, ...held })
  }
}
