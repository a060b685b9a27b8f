/*
 * Feeds made-up browser events to `PageInput` and compares what its callbacks report. Bare event
 * targets take the place of window, body and canvas. Before each test they are made anew along
 * with `heard`, so listeners from an earlier test stay on an old window. Key tests go through
 * `press` and read `heard`; the pointer test builds its own canvas, whose position it can change.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { PageInput } from '#platform/browser/PageInput'
import type { PageScreen } from '#platform/browser/PageScreen'

/** The least of a page that keys need. */
class Element extends EventTarget {
  style = {}
}
class Field extends Element {
  blur(): void {
    Object.assign(document, { activeElement: document.body })
  }
}

let heard: string[]

beforeEach(() => {
  vi.stubGlobal('window', new EventTarget())
  // `typedIn` asks with `instanceof`, so these names must be classes. The body is a bare `Element`
  // and thus never counts as a text field.
  for (const name of ['HTMLElement', 'HTMLTextAreaElement', 'HTMLInputElement']) vi.stubGlobal(name, Field)
  const body = new Element()
  vi.stubGlobal('document', { body, activeElement: body })
  heard = []
  new PageInput(new Element() as unknown as HTMLCanvasElement, {} as PageScreen).onKey((type, { keyCode }) => heard.push(`${type} ${keyCode}`))
})

/** Returns whether the browser may still do something with the key. */
function press(type: 'keydown' | 'keyup', keys: Partial<KeyboardEvent>): boolean {
  const event = Object.assign(new Event(type, { cancelable: true }), keys)
  // `target` has only a getter on events, so `Object.assign` would throw. An own property hides
  // it, and dispatching on window doesn't change what `leadsAway` reads.
  Object.defineProperty(event, 'target', { value: document.activeElement })
  return window.dispatchEvent(event)
}

it('a thumb that rests keeps its place when the keyboard moves the page', () => {
  let top = 0
  const canvas = Object.assign(new Element(), { setPointerCapture: () => {}, getBoundingClientRect: () => ({ left: 0, top }) })
  const places: string[] = []
  new PageInput(canvas as unknown as HTMLCanvasElement, { ratio: 1 } as PageScreen).onPointer(({ type, y }) => places.push(`${type} ${y}`))
  const send = (type: string, buttons: number) =>
    canvas.dispatchEvent(Object.assign(new Event(type), { pointerId: 2, button: 0, buttons, clientX: 90, clientY: 300 }))
  send('pointerdown', 1)
  top = -100
  send('pointerup', 0)
  send('pointerdown', 1)
  // The release still uses the corner stored at the press: 300 - 0 = 300. It also drops that
  // corner, so the next press measures anew: 300 - (-100) = 400.
  expect(places).toEqual(['down 300', 'up 300', 'down 400'])
})

it('walks by the places of the keys, on a French keyboard and while an input method hides them', () => {
  press('keydown', { code: 'KeyW', key: 'z', keyCode: 90 })
  press('keydown', { code: 'KeyD', key: 'Process', keyCode: 229 })
  press('keydown', { code: 'ArrowUp', key: 'ArrowUp', keyCode: 38 })
  press('keyup', { code: 'KeyW', key: 'Z', keyCode: 90 })
  press('keyup', { code: 'KeyD', key: 'd', keyCode: 68 })
  // `KeyW` gives 87 despite 90, and `KeyD` gives 68 despite 229. `ArrowUp` isn't in the table and
  // keeps its own 38.
  expect(heard).toEqual(['down 87', 'down 68', 'down 38', 'up 87', 'up 68'])
})

it('lets go of keys whose release a Mac doesn’t tell because Cmd is down', () => {
  press('keydown', { code: 'KeyD', key: 'd', keyCode: 68 })
  press('keydown', { code: 'MetaLeft', key: 'Meta', keyCode: 91 })
  press('keyup', { code: 'MetaLeft', key: 'Meta', keyCode: 91 })
  expect(heard).toEqual(['down 68', 'down 91', 'up 91', 'up 68'])
})

it('keeps the browser from searching for what is typed and from its own buttons, but not from its shortcuts', () => {
  const isLeft = [{ key: '/' }, { key: 'Tab' }, { key: 'r', ctrlKey: true }, { key: 'F5' }, {}].map((keys) => press('keydown', keys))
  expect(isLeft).toEqual([false, false, true, true, true])
})

it('a text field has the keys, until Android’s back key ends the typing', () => {
  Object.assign(document, { activeElement: new Field() })
  expect(press('keydown', { code: 'KeyW', key: 'w', keyCode: 87 })).toBe(true)
  // Without a `code`, press and release are matched by "4".
  press('keydown', { keyCode: 4 })
  press('keyup', { keyCode: 4 })
  expect(heard).toEqual(['down 4', 'up 4'])
})
