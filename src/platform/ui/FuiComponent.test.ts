/*
 * Checks how a component orders its children, finds the object under a point, clips to a mask,
 * passes on activity and grows with its content. The engine is booted once for the whole file, but
 * most objects are built by hand and tested without being put on the stage. The one test that
 * needs `onEnable` attaches its node to the scene. Points for the touch tests can be read as
 * distances from the upper left corner, because the outermost components stand at y -720.
 */
import { describe, expect, it } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiObject } from '#platform/ui/FuiObject'
import { uiUpdates } from '#platform/ui/frame'
import { fuiHooks } from '#platform/ui/hooks'

const ports = headlessPorts()
registerScene('stage', () => {})
app.boot(ports, 'stage')
ports.clock.frame()

function box(name: string, x = 0, y = 0, width = 100, height = 100): FuiObject {
  const object = new FuiObject()
  object.name = name
  object.setSize(width, height)
  object.setPosition(x, y)
  return object
}

/**
 * Names are single letters, so the order of the children reads as one word, such as 'abcd'.
 */
function names(parent: FuiComponent): string {
  return parent.children.map((child) => child.name).join('')
}

/** What is drawn: the order of the nodes. */
function drawn(parent: FuiComponent): string {
  return parent.container.children.map((node) => node.name).join('')
}

function family(): FuiComponent {
  const parent = new FuiComponent()
  for (const name of 'abcd') parent.addChild(box(name))
  return parent
}

describe('children', () => {
  // Each order must hold for the children and for their nodes. The range of `removeChildren`
  // includes its end: 1 to 2 takes out b and c.
  const cases: [name: string, change: (parent: FuiComponent) => void, order: string][] = [
    ['an own child to the top', (parent) => parent.addChild(parent.children[0]), 'bcda'],
    ['in between', (parent) => parent.addChildAt(box('x'), 1), 'axbcd'],
    ['down', (parent) => parent.setChildIndex(parent.children[3], 1), 'adbc'],
    ['up', (parent) => parent.setChildIndex(parent.children[0], 2), 'bcad'],
    [
      'below those with a sorting order',
      (parent) => {
        // Step by step: a with order 2 goes last, bcda; b with order 1 goes just below it, cdba; x
        // joins the unsorted ones, cdxba; and c with index 99 stops at the last unsorted place,
        // dxcba.
        parent.children[0].sortingOrder = 2
        parent.getChild('b')!.sortingOrder = 1
        parent.addChild(box('x'))
        parent.setChildIndex(parent.children[0], 99)
      },
      'dxcba',
    ],
    [
      'back among the others without one',
      (parent) => {
        parent.children[0].sortingOrder = 1
        // Index 3 is a again, since its sorting order has just moved it to the end. Back at 0 it
        // stays behind d, and x follows it.
        parent.children[3].sortingOrder = 0
        parent.addChild(box('x'))
      },
      'bcdax',
    ],
    ['out of a range', (parent) => parent.removeChildren(1, 2), 'ad'],
  ]
  it.each(cases)('go %s, nodes alike', (_, change, order) => {
    const parent = family()
    change(parent)
    expect([names(parent), drawn(parent)]).toEqual([order, order])
  })

  it('leave everything alone for a bad index', () => {
    const parent = family()
    const told: unknown[] = []
    const { badChildIndex } = fuiHooks
    fuiHooks.badChildIndex = (...what) => told.push(what)
    const stranger = box('x')
    // With four children, 4 is the first index that can't be removed. `addChildAt` returns the
    // object even though it refuses to add it.
    expect([parent.removeChildAt(-1), parent.removeChildAt(4), parent.addChildAt(stranger, 99)]).toEqual([null, null, stranger])
    // Put back before the expectations, so that a failing one can't leave the replaced hook to
    // later tests.
    fuiHooks.badChildIndex = badChildIndex
    expect([names(parent), stranger.parent]).toEqual(['abcd', null])
    expect(told).toEqual([
      ['removeChildAt', -1],
      ['removeChildAt', 4],
      ['addChildAt', 99],
    ])
  })

  it('keep their listeners when they are taken out and put back', () => {
    const parent = family()
    const [child] = parent.children
    let clicks = 0
    child.onClick(() => clicks++)
    // Taking a child out without disposing of it must leave its listeners in place.
    parent.addChild(parent.removeChild(child))
    child.emitUp(FuiEvents.CLICK)
    expect(clicks).toBe(1)
  })

  it('always leave through the doors that a class has replaced', () => {
    const gone: string[] = []
    class Watching extends FuiComponent {
      override removeChild<T extends FuiObject>(child: T, dispose?: boolean): T {
        gone.push(child.name)
        return super.removeChild(child, dispose)
      }
    }
    const parent = new Watching()
    const [a, b, c] = 'abc'.split('').map((name) => parent.addChild(box(name)))
    // Three ways out, by its own call, by joining another parent and by disposal, must all pass
    // through the overridden `removeChild`. A subclass that keeps track of its children there
    // would otherwise lose count.
    a.removeFromParent()
    new FuiComponent().addChild(b)
    c.dispose()
    expect([gone, parent.numChildren]).toEqual([['a', 'b', 'c'], 0])
  })
})

describe('touch test', () => {
  function stage(): FuiComponent {
    const top = new FuiComponent()
    top.name = 'top'
    top.y = -720
    top.setSize(1280, 720)
    const panel = top.addChild(new FuiComponent())
    panel.name = 'panel'
    panel.setSize(400, 200)
    panel.setPosition(100, 100)
    panel.opaque = true
    panel.addChild(box('low', 0, 0))
    panel.addChild(box('high', 50, 50))
    // It spans 380 to 480 in a panel 400 wide, so 80 of it stick out.
    panel.addChild(box('outside', 380, 0))
    return top
  }
  const part = (top: FuiComponent, name: string) => (top.getChild('panel') as FuiComponent).getChild(name) as FuiObject
  const panelOf = (top: FuiComponent) => top.getChild('panel') as FuiComponent

  // Subtract 100 from x and y to get the place in the panel: 160, 160 is 60, 60, where 'low' and
  // 'high' overlap. With a scale of 2, 290 becomes 190 / 2 = 95, again inside 'high'.
  const cases: [name: string, x: number, y: number, hit: string | null, change?: (top: FuiComponent) => void][] = [
    ['the front-most', 160, 160, 'high'],
    ['what lies below an untouchable one', 160, 160, 'low', (top) => (part(top, 'high').touchable = false)],
    ['what lies below a hidden one', 160, 160, 'low', (top) => (part(top, 'high').visible = false)],
    ['one that is only transparent', 160, 160, 'high', (top) => (part(top, 'high').alpha = 0)],
    ['the area itself', 300, 280, 'panel'],
    ['nothing without an own area', 300, 280, null, (top) => (panelOf(top).opaque = false)],
    ['nothing in an untouchable parent', 160, 160, null, (top) => (panelOf(top).touchable = false)],
    ['a child that sticks out', 550, 150, 'outside'],
    ['nothing of it with a clip', 550, 150, null, (top) => (panelOf(top).clipChildren = true)],
    ['nothing beside the touch area', 300, 280, null, (top) => (panelOf(top).hitArea = part(top, 'low'))],
    ['nothing of one that is shrunk to 0', 700, 600, null, (top) => part(top, 'high').setScale(0, 0)],
    ['the scaled place', 290, 290, 'high', (top) => panelOf(top).setScale(2, 2)],
    [
      'the turned place',
      200,
      100,
      'high',
      (top) => {
        // The pivot is now also the anchor, so the centre of the panel stands at 100, 100. The
        // point lies 100 to the right of it; turned back by 180 degrees that is 100 to the left,
        // at 100, 100 in the panel and inside 'high'.
        panelOf(top).setPivot(0.5, 0.5, true)
        panelOf(top).rotation = 180
      },
    ],
  ]
  it.each(cases)('finds %s', (_, x, y, hit, change) => {
    // The changes alter the objects, so each case needs a stage of its own.
    const top = stage()
    change?.(top)
    expect(top.fuiHit(x, y)?.name ?? null).toBe(hit)
  })
})

describe('mask', () => {
  class Shape extends FuiObject {
    protected override fuiCopyShape(): FuiObject {
      return new Shape()
    }
  }

  it('clips each component to a shape of its own, where the mask stands', () => {
    const mask = new Shape()
    mask.setSize(40, 40)
    mask.setPosition(10, 10)
    // Both panels share one mask object. It covers 10 to 50 in each, so x 145 hits the second
    // panel at its own 45, while 5, 5 lies in the first panel but outside its mask.
    const panels = [0, 100].map((x) => {
      const panel = new FuiComponent()
      panel.setPivot(0.5, 0.5)
      panel.setSize(80, 80)
      panel.setPosition(x, -720)
      panel.opaque = true
      panel.mask = mask
      return panel
    })
    const hits = (x: number, y: number) => panels.map((panel) => panel.fuiHit(x, y) !== null)
    expect([hits(45, 15), hits(145, 15), hits(5, 5), hits(60, 60)]).toEqual([
      [true, false],
      [false, true],
      [false, false],
      [false, false],
    ])
    // A later change of the mask reaches the clipping too: it now ends at 70 instead of 50, so 60,
    // 60 is a hit. The second panel loses its mask and can be hit at its corner again.
    mask.setSize(60, 60)
    panels[1].mask = null
    mask.dispose()
    expect([hits(60, 60), hits(105, 5)]).toEqual([
      [true, false],
      [false, true],
    ])
  })

  it('is no picture itself', () => {
    const panel = new FuiComponent()
    const mask = panel.addChild(new Shape())
    panel.mask = mask
    // Only the node is made invisible; `alpha` keeps the value that code has set.
    expect([mask.node.opacity, mask.alpha]).toEqual([0, 1])
    panel.mask = null
    expect(mask.node.opacity).toBe(255)
  })
})

describe('on the stage', () => {
  it('updates while active, up to the top', () => {
    const log: unknown[] = []
    class Busy extends FuiComponent {
      override onEnable(): void {
        log.push('on')
      }
      override onDisable(): void {
        log.push('off')
      }
      override onUpdate(dt: number): void {
        log.push(dt)
      }
    }
    const top = new FuiComponent()
    const busy = top.addChild(new Busy())
    app.scene.root.addChild(top.node)
    // Children move over into a node of their own without noticing.
    top.setPivot(0.5, 0.5)
    // A single 'on' shows that the move to another node caused no 'off' and 'on' in between.
    expect([busy.node.parent === top.container, log]).toEqual([true, ['on']])
    uiUpdates.run(0.5)
    // Hiding the parent disables the child as well, so the next run adds no number to the log.
    top.visible = false
    uiUpdates.run(0.5)
    top.visible = true
    busy.dispose()
    uiUpdates.run(0.5)
    expect(log).toEqual(['on', 0.5, 'off', 'on', 'off'])
  })
})

describe('growing', () => {
  it('takes its size from visible children that do not follow it', () => {
    const bubble = new FuiComponent()
    bubble.setSize(10, 10)
    bubble.fuiSetMargins(5, 6, 7, 8)
    bubble.fuiSetGrow('both')
    // It follows the size of the bubble, so it can't also decide it; its 500 are left out.
    const back = bubble.addChild(box('back', 0, 0, 500, 500))
    back.addRelation(bubble, 'size')
    const text = bubble.addChild(box('text', 20, 10, 100, 30))
    const hidden = bubble.addChild(box('hidden', 0, 0, 900, 900))
    hidden.visible = false
    bubble.ensureSize()
    // The text ends at 120 and 40. The margins add 5 + 7 to the width and 6 + 8 to the height.
    expect([bubble.width, bubble.height]).toEqual([132, 54])
    text.width = 200
    // A changed child doesn't resize the bubble at once; that waits for the next frame unless
    // `ensureSize` is called.
    expect(bubble.width).toBe(132)
    ports.clock.frame()
    // The text now ends at 220, plus 12 is 232. The back keeps its lead of 490 over the bubble,
    // from 500 - 10 at the start, which gives 722.
    expect([bubble.width, back.width]).toEqual([232, 722])
  })
})
