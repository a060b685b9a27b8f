import type { PageScreen } from '#platform/browser/PageScreen'
import type { KeyInput } from '#platform/engine/input'
import type { InputPort, PointerInput, WheelInput } from '#platform/ports'

type KeyFn = (type: 'down' | 'up', e: KeyInput) => void

/** The bits of the left, middle and right button in `buttons` of a mouse event. */
const BITS = [1, 4, 2]
/** Pixels per unit of a wheel event: pixels, lines, pages. */
const WHEEL_UNITS = [1, 16, 400]

export class PageInput implements InputPort {
  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly screen: PageScreen,
  ) {
    canvas.style.touchAction = 'none'
    canvas.addEventListener('contextmenu', (event) => event.preventDefault())
  }

  onPointer(fn: (e: PointerInput) => void): void {
    const send = (type: PointerInput['type'], event: PointerEvent, button: number) => fn({ type, id: event.pointerId, button, ...this.place(event) })
    const listen = (type: 'pointerdown' | 'pointermove' | 'pointerup' | 'pointercancel' | 'pointerleave', heard: (event: PointerEvent) => void) =>
      this.canvas.addEventListener(type, heard)
    listen('pointerdown', (event) => {
      this.canvas.setPointerCapture(event.pointerId)
      send('down', event, event.button)
    })
    listen('pointermove', (event) => {
      send(event.buttons === 0 ? 'hover' : 'move', event, event.button)
      // While one mouse button is down, browsers report presses and releases of the others as moves.
      if (event.button >= 0) send(event.buttons & BITS[event.button] ? 'down' : 'up', event, event.button)
    })
    listen('pointerup', (event) => send('up', event, event.button))
    // Otherwise a button at the page's edge would still look hovered after the mouse has left the page.
    listen('pointerleave', (event) => {
      if (event.pointerType === 'mouse' && event.buttons === 0) send('hover', event, event.button)
    })
    listen('pointercancel', (event) => {
      for (const button of BITS.keys()) send('cancel', event, button)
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
    const held = new Map<number, KeyInput>()
    window.addEventListener('keydown', (event) => {
      if (isTyping()) return
      const key = read(event)
      held.set(key.keyCode, key)
      fn('down', key)
    })
    // A reported press needs its release, even if a text field has got the keyboard meanwhile.
    window.addEventListener('keyup', (event) => {
      if (held.delete(event.keyCode)) fn('up', read(event))
    })
    window.addEventListener('blur', () => {
      for (const key of held.values()) fn('up', { ...key, repeat: false })
      held.clear()
    })
  }

  private place(event: MouseEvent): { x: number; y: number } {
    const { left, top } = this.canvas.getBoundingClientRect()
    return { x: (event.clientX - left) * this.screen.ratio, y: (event.clientY - top) * this.screen.ratio }
  }
}

function isTyping(): boolean {
  const field = document.activeElement
  return field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement || (field instanceof HTMLElement && field.isContentEditable)
}

function read({ keyCode, which, charCode, repeat }: KeyboardEvent): KeyInput {
  return { keyCode, which, charCode, repeat }
}
