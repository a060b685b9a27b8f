import type { PageScreen } from '#platform/browser/PageScreen'
import type { KeyInput } from '#platform/engine/input'
import { KeyCode } from '#platform/engine/input'
import type { InputPort, PointerInput, WheelInput } from '#platform/ports'

type KeyFn = (type: 'down' | 'up', e: KeyInput) => void

/** The bits of the left, middle and right button in `buttons` of a mouse event. */
const BITS = [1, 4, 2]
const RIGHT_BUTTON = 2
/** Pixels per unit of a wheel event: pixels, lines, pages. */
const WHEEL_UNITS = [1, 16, 400]

/** These keys count by their place: elsewhere other letters lie there, and an input method may hide which key it was. */
const CODES_BY_PLACE: Record<string, number> = { KeyW: KeyCode.W, KeyA: KeyCode.A, KeyS: KeyCode.S, KeyD: KeyCode.D, Space: KeyCode.SPACE }

export class PageInput implements InputPort {
  /** Where the canvas was when each pointer came down. A phone's keyboard moves the page, but not the thumb that steers meanwhile. */
  private readonly grips = new Map<number, DOMRect>()

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly screen: PageScreen,
  ) {
    canvas.style.touchAction = 'none'
    canvas.addEventListener('contextmenu', (event) => event.preventDefault())
    // The side buttons lie under the thumb, and would leave the page.
    window.addEventListener('mouseup', (event) => {
      if (event.button > RIGHT_BUTTON) event.preventDefault()
    })
  }

  onPointer(fn: (e: PointerInput) => void): void {
    const send = (type: PointerInput['type'], event: PointerEvent, button: number) =>
      fn({ type, id: event.pointerId, button, time: event.timeStamp, ...this.place(event) })
    const listen = (type: 'pointerdown' | 'pointermove' | 'pointerup' | 'pointercancel' | 'pointerleave', heard: (event: PointerEvent) => void) =>
      this.canvas.addEventListener(type, heard)
    listen('pointerdown', (event) => {
      if (event.button > RIGHT_BUTTON) return
      this.canvas.setPointerCapture(event.pointerId)
      this.grips.set(event.pointerId, this.canvas.getBoundingClientRect())
      send('down', event, event.button)
    })
    listen('pointermove', (event) => {
      if (event.buttons === 0) this.grips.delete(event.pointerId)
      send(event.buttons === 0 ? 'hover' : 'move', event, event.button)
      // While one mouse button is down, browsers report presses and releases of the others as moves.
      if (event.button >= 0) send(event.buttons & BITS[event.button] ? 'down' : 'up', event, event.button)
    })
    listen('pointerup', (event) => {
      send('up', event, event.button)
      this.grips.delete(event.pointerId)
    })
    // Otherwise a button at the page's edge would still look hovered after the mouse has left the page.
    listen('pointerleave', (event) => {
      if (event.pointerType === 'mouse' && event.buttons === 0) send('hover', event, event.button)
    })
    listen('pointercancel', (event) => {
      for (const button of BITS.keys()) send('cancel', event, button)
      this.grips.delete(event.pointerId)
    })
  }

  onWheel(fn: (e: WheelInput) => void): void {
    this.canvas.addEventListener(
      'wheel',
      (event) => {
        event.preventDefault()
        const unit = WHEEL_UNITS[event.deltaMode] * this.screen.ratio
        fn({ ...this.place(event), dx: event.deltaX * unit, dy: event.deltaY * unit })
      },
      { passive: false },
    )
  }

  onKey(fn: KeyFn): void {
    const held = new Map<string, KeyInput>()
    const release = (place: string) => {
      const key = held.get(place)
      held.delete(place)
      if (key) fn('up', { ...key, repeat: false })
    }
    const releaseAll = () => {
      for (const place of [...held.keys()]) release(place)
    }
    window.addEventListener('keydown', (event) => {
      // Android's back key has closed the keyboard before, but the field still has the focus.
      if (event.keyCode === KeyCode.BACK) typedIn()?.blur()
      if (typedIn()) return
      if (this.leadsAway(event)) event.preventDefault()
      const key = read(event)
      held.set(placeOf(event), key)
      fn('down', key)
    })
    // A reported press needs its release, even if a text field has got the keyboard meanwhile.
    window.addEventListener('keyup', (event) => {
      release(placeOf(event))
      // macOS tells nothing of keys that are let go while Cmd is down.
      if (event.key === 'Meta') releaseAll()
    })
    window.addEventListener('blur', releaseAll)
  }

  /** Whether the browser would take the keyboard: Firefox searches the page for what is typed, and Tab goes on to the browser's own buttons. */
  private leadsAway({ key, target, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean {
    return (key?.length === 1 || key === 'Tab') && !ctrlKey && !altKey && !metaKey && (target === this.canvas || target === document.body)
  }

  private place(event: MouseEvent & { pointerId?: number }): { x: number; y: number } {
    const { left, top } = this.grips.get(event.pointerId ?? 0) ?? this.canvas.getBoundingClientRect()
    return { x: (event.clientX - left) * this.screen.ratio, y: (event.clientY - top) * this.screen.ratio }
  }
}

/** The text field that has the keyboard. */
function typedIn(): HTMLElement | null {
  const field = document.activeElement
  const isField = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement || (field instanceof HTMLElement && field.isContentEditable)
  return isField ? field : null
}

/** Apps send keys without a `code`. */
function placeOf({ code, keyCode }: KeyboardEvent): string {
  return code || String(keyCode)
}

function read({ code, keyCode, which, charCode, repeat }: KeyboardEvent): KeyInput {
  const byPlace = CODES_BY_PLACE[code]
  return { keyCode: byPlace ?? keyCode, which: byPlace ?? which, charCode, repeat }
}
