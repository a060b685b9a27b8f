/*
 * Checks rendering without a browser, against a drawing port that records what it is told. The app
 * is booted once with a small scene, and the tests share it: they change nodes, step the clock by
 * hand where a frame matters, and then read the recorded pushes, passes and dump. Before each test
 * the canvas is emptied and the collected errors are dropped, so a node put anywhere else has to
 * be destroyed by its own test. The last tests need no scene; they call the mesh builder directly
 * and measure its triangles.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { Camera } from '#platform/engine/render/Camera'
import { captureNode } from '#platform/engine/render/capture'
import { Graphics } from '#platform/engine/render/Graphics'
import { RectMask } from '#platform/engine/render/RectMask'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { StencilMask } from '#platform/engine/render/StencilMask'
import type { Triangles } from '#platform/engine/render/spriteMesh'
import { buildSprite } from '#platform/engine/render/spriteMesh'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { RecordingDraw } from '#platform/headless/RecordingDraw'
import { Rect } from '#platform/util/geometry'

const ports = headlessPorts({ draw: true })
const draw = ports.draw as RecordingDraw
const errors: unknown[] = []

function addCamera(parent: SceneNode, name: string, group: string, priority = 0): Camera {
  const node = new SceneNode(name)
  node.setPosition(640, 360)
  parent.addChild(node)
  const camera = node.addComponent(Camera)
  camera.groups = [group]
  camera.priority = priority
  return camera
}

// Has to be registered before the boot below, which names it. The second camera looks only at its
// own group, so that a test can move nodes into it.
registerScene('drawing', (root) => {
  addCamera(root, 'Main Camera', 'GameScene')
  addCamera(root, 'CaptureScreenCamera', 'CaptureScreen', 1)
  root.addChild(new SceneNode('Canvas'))
})
// Errors from components land in this list instead of failing a test, so a test that expects one
// has to look at its length.
app.onScriptError = (_file, _line, _message, error) => errors.push(error)
app.boot(ports, 'drawing')
ports.clock.frame()

/** A picture of 64 x 32 on a new node. */
function addSprite(parent: SceneNode): Sprite {
  const node = new SceneNode('picture')
  parent.addChild(node)
  const sprite = node.addComponent(Sprite)
  sprite.spriteFrame = frame
  return sprite
}

/**
 * Shared by the tests; one that needs a border or a different object works on a clone.
 */
const frame = new SpriteFrame(new Texture(64, 32))
let canvas: SceneNode

/** What an action costs in pushes. */
function pushesOf(action: () => void): number {
  // The port's counter keeps running through all tests, so only the difference means anything.
  const before = draw.pushes
  action()
  return draw.pushes - before
}

beforeEach(() => {
  canvas = app.scene.find('Canvas') as SceneNode
  // The list is copied because destroying a child may take it out of the list being walked.
  for (const child of [...canvas.children]) child.destroy()
  errors.length = 0
})

test('every change is pushed once, an equal value never', () => {
  const sprite = addSprite(canvas)
  const { node } = sprite
  node.setAnchor(0, 0)
  // Each action can be repeated with the same result. The colour and the centre are new objects on
  // every call, so they must be compared by value to count as equal.
  const changes: [string, () => void][] = [
    ['place', () => node.setPosition(3, 4)],
    ['size', () => node.setSize(50, 60)],
    [
      'opacity',
      () => {
        node.opacity = 100
      },
    ],
    [
      'colour',
      () => {
        node.color = { r: 1, g: 2, b: 3 }
      },
    ],
    [
      'active',
      () => {
        node.active = false
      },
    ],
    [
      'gray',
      () => {
        sprite.gray = true
      },
    ],
    [
      'blending',
      () => {
        sprite.srcBlend = 'dstColor'
      },
    ],
    [
      'type',
      () => {
        sprite.type = 'filled'
      },
    ],
    [
      'centre',
      () => {
        sprite.fillCenter = { x: 0, y: 1 }
      },
    ],
    [
      'range',
      () => {
        sprite.fillRange = 0.5
      },
    ],
    [
      'no frame',
      () => {
        sprite.spriteFrame = null
      },
    ],
  ]
  // The array is evaluated from left to right: the first run has to push once, and the second
  // writes the same value and must push nothing. The name is included so that a failure shows
  // which change it was.
  for (const [what, change] of changes) expect([what, pushesOf(change), pushesOf(change)]).toEqual([what, 1, 0])
})

test('a frame gives the node its size until another is written; with a custom size the picture fills the box', () => {
  const sprite = addSprite(canvas)
  expect([sprite.node.width, sprite.node.height]).toEqual([64, 32])
  sprite.node.setSize(10, 10)
  // The setter returns early for the frame it already has, so the written size of 10 stays.
  sprite.spriteFrame = frame
  expect(sprite.node.width).toBe(10)
  sprite.sizeMode = 'custom'
  // The clone is a different object and gets past that early return; now it is only the custom
  // mode that keeps the width.
  sprite.spriteFrame = frame.clone()
  expect(sprite.node.width).toBe(10)
  sprite.destroy()
  // A destroyed sprite ignores the setter and still holds the clone, which is why the frame read
  // back differs from this one.
  sprite.spriteFrame = frame
  expect(sprite.spriteFrame).not.toBe(frame)
})

test('destroying frees every counterpart', () => {
  const before = draw.livingCount
  const node = addSprite(canvas).node
  const masked = new SceneNode()
  node.addChild(masked)
  // The mask owns a hidden node with graphics that isn't among the children, so it has to free
  // that one itself.
  masked.addComponent(StencilMask)
  addSprite(masked)
  node.destroy()
  expect(draw.livingCount).toBe(before)
})

test('a node shows one thing at a time, and destroying it makes room at once', () => {
  const { node } = addSprite(canvas)
  // The sprite already occupies the node, so this is reported as an error.
  node.addComponent(Graphics)
  expect(errors).toHaveLength(1)
  node.getComponent(Sprite)?.destroy()
  node.getComponent(Graphics)?.destroy()
  // No frame passes between the destroying and this call, so room has to be made immediately and
  // not at the next drawing.
  node.addComponent(Graphics)
  expect([errors.length, node.engRenderable?.constructor]).toEqual([1, Graphics])
})

test('drawing the same again after clearing pushes nothing; what is left over goes before the next picture', () => {
  const node = new SceneNode()
  canvas.addChild(node)
  const map = node.addComponent(Graphics)
  const explore = (circles: number) => {
    map.clear()
    for (let i = 0; i < circles; i++) map.circle(i, i, 25)
    map.fill()
  }
  expect(pushesOf(() => explore(300))).toBe(300)
  // The frame is inside the measured action, so that removing leftovers would be counted as well.
  expect(
    pushesOf(() => {
      explore(300)
      ports.clock.frame()
    }),
  ).toBe(0)
  expect(
    pushesOf(() => {
      // The first 300 circles equal the ones already drawn, and only the last one is new.
      explore(301)
      ports.clock.frame()
    }),
  ).toBe(1)
  // The 299 shapes too many are dropped by the frame that follows, without another drawing call on
  // the graphics.
  explore(2)
  ports.clock.frame()
  expect(draw.dump()).toContain('graphics of 2 shapes')
})

test('fill and stroke both draw the open paths; the next path begins anew', () => {
  const node = new SceneNode()
  canvas.addChild(node)
  const graphics = node.addComponent(Graphics)
  graphics.rect(0, 0, 10, 10)
  graphics.fill()
  graphics.stroke()
  graphics.circle(0, 0, 5)
  graphics.fill()
  // The rectangle counts twice, filled and stroked, and the circle once. If the circle didn't
  // begin a new path, its fill would take in the rectangle again.
  expect(draw.dump()).toContain('graphics of 3 shapes')
})

test('a subtree put into a group of its own is drawn there with what joins it, and with its parents again afterwards', () => {
  const card = new SceneNode('card')
  canvas.addChild(card)
  const before = card.group
  const inGroup = () =>
    draw
      .dump()
      .split('CaptureScreen:')[1]
      ?.match(/simple|sprite/g)?.length ?? 0
  card.group = 'CaptureScreen'
  // Added after the group was set, so it has to take the group over from its parent.
  const child = addSprite(card)
  ports.clock.frame()
  expect(inGroup()).toBe(1)
  expect(draw.passes).toEqual(['Main Camera: default -> screen', 'CaptureScreenCamera: CaptureScreen -> screen'])

  card.group = before
  // Joins below the child after the move back, so both sprites must now appear outside of the
  // group. The second camera then has nothing to draw and its pass is gone.
  addSprite(child.node)
  ports.clock.frame()
  expect(inGroup()).toBe(0)
  expect(draw.dump().match(/sprite/g)).toHaveLength(2)
  expect(draw.passes).toEqual(['Main Camera: default -> screen'])
})

test('a place that the last of all updates writes is drawn in the same frame', () => {
  class Tick extends NodeComponent {
    /**
     * Puts this update behind those with a lower order, as late as a write can come.
     */
    static override updateOrder = Number.MAX_SAFE_INTEGER
    override update(): void {
      this.node.x = 777
    }
  }
  const node = new SceneNode()
  app.scene.root.addChild(node)
  node.addComponent(Tick)
  let drawn = ''
  // The dump is taken at the moment of rendering. Read after the frame, it couldn't tell whether
  // the place arrived before the drawing or after it.
  const render = vi.spyOn(draw, 'render').mockImplementation(() => (drawn = draw.dump()))
  ports.clock.frame()
  render.mockRestore()
  // It hangs on the root and not on the canvas, so the clearing before each test would miss it.
  node.destroy()
  expect(drawn).toContain('(777, 0)')
})

test('a captured node gives a picture of its own size', () => {
  const card = new SceneNode('card')
  card.setSize(300, 200)
  const picture = captureNode(card)
  // The card is in no scene and the target takes its size from it. Each pixel has 4 bytes, which
  // makes 240000.
  expect([picture.width, picture.height, picture.readPixels().length]).toEqual([300, 200, 300 * 200 * 4])
})

test('what a mask hides takes no touches', () => {
  const child = addSprite(canvas).node
  const clip = canvas.addComponent(RectMask)
  // Reaches from -10 to 10, so 5 is inside and 15 is outside. The circle of radius 10 below
  // divides the same two points.
  clip.setSize(20, 100)
  expect([child.hits(5, 0), child.hits(15, 0)]).toEqual([true, false])
  clip.destroy()
  const mask = canvas.addComponent(StencilMask)
  mask.graphics.circle(0, 0, 10)
  mask.graphics.fill()
  expect([child.hits(5, 0), child.hits(15, 0)]).toEqual([true, false])
  mask.inverted = true
  expect([child.hits(5, 0), child.hits(15, 0)]).toEqual([false, true])
  const both = canvas.addComponent(RectMask)
  // Reaches to 13, so 11 lies inside this mask but outside the circle: a point must pass both.
  // Without the circle 11 can be hit again, while 15 stays hidden until this mask goes too.
  both.setSize(26, 100)
  mask.inverted = false
  expect([child.hits(5, 0), child.hits(11, 0)]).toEqual([true, false])
  mask.destroy()
  expect([child.hits(5, 0), child.hits(11, 0), child.hits(15, 0)]).toEqual([true, true, false])
  both.destroy()
  expect(child.hits(15, 0)).toBe(true)
})

// --- how pictures fill their box

const look = { type: 'simple' as Sprite['type'], fillType: 'radial' as Sprite['fillType'], fillCenter: { x: 0.5, y: 0.5 }, fillStart: 0, fillRange: 0 }

/** Area of the triangles, and the box around them. */
function build(change: Partial<typeof look>, picture = frame, box = new Rect(0, 0, 100, 100)) {
  const out: Triangles = { positions: [], uvs: [], indices: [] }
  buildSprite(out, { ...look, ...change }, picture, box)
  const at = (i: number) => [out.positions[out.indices[i] * 2], out.positions[out.indices[i] * 2 + 1]]
  let area = 0
  const xs: number[] = []
  const ys: number[] = []
  for (let i = 0; i < out.indices.length; i += 3) {
    const [a, b, c] = [at(i), at(i + 1), at(i + 2)]
    // Half the cross product of two edges, without its sign, so the winding doesn't matter.
    // Overlapping triangles count twice, which is why the full area together with the full bounds
    // rules out gaps and overlaps.
    area += Math.abs((b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1])) / 2
    for (const [x, y] of [a, b, c]) {
      xs.push(x)
      ys.push(y)
    }
  }
  // Rounded to thousandths so that results of trigonometry can be compared exactly. The order is
  // area, lowest x and y, highest x and y.
  const rounded = [area, Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)].map((value) => Math.round(value * 1000) / 1000)
  return { covers: rounded, out }
}

// In a box of 100 by 100 a quarter about the middle is 50 x 50 = 2500. An eighth of a turn about
// the bottom left corner reaches the diagonal and covers half, 5000. From 0.7 with a range of 0.3,
// the strip starts at x 70 and covers 3000.
test.each([
  ['the quarter from the top clockwise to the right', { fillStart: 0.25, fillRange: -0.25 }, [2500, 50, 50, 100, 100]],
  ['the quarter from the right counter-clockwise to the top', { fillStart: 0, fillRange: 0.25 }, [2500, 50, 50, 100, 100]],
  ['three quarters', { fillStart: 0.25, fillRange: -0.75 }, [7500, 0, 0, 100, 100]],
  ['all of it', { fillStart: 0.3, fillRange: -1 }, [10000, 0, 0, 100, 100]],
  ['about a corner', { fillCenter: { x: 0, y: 0 }, fillRange: 0.125 }, [5000, 0, 0, 100, 100]],
  ['from the right edge', { fillType: 'horizontal', fillStart: 0.7, fillRange: 0.3 }, [3000, 70, 0, 100, 100]],
  ['from below', { fillType: 'vertical', fillStart: 0, fillRange: 0.2 }, [2000, 0, 0, 100, 20]],
] as const)('filled: %s', (_what, change, covers) => {
  expect(build({ type: 'filled', ...change }).covers).toEqual(covers)
})

test('tiles begin at the top left and the last ones are cut', () => {
  const { covers, out } = build({ type: 'tiled' })
  expect(covers).toEqual([10000, 0, 0, 100, 100])
  // Tiles of 64 x 32 need 2 columns (64 + 36) and 4 rows (3 x 32 + 4), with 6 indices for each
  // quad.
  expect(out.indices.length / 6).toBe(2 * 4)
  // Odd places hold y, so this finds a vertex on the bottom edge; its v has the same place in the
  // uvs. The last row is 4 high and shows the top 4 of 32, so v is 0.125.
  const lowest = out.positions.findIndex((value, i) => i % 2 === 1 && value === 0)
  expect(out.uvs[lowest]).toBeCloseTo((100 % 32) / 32)
})

test('slices keep their edges, and shrink them in a box that is too small', () => {
  const sliced = frame.clone()
  sliced.border = { left: 10, right: 10, top: 5, bottom: 5 }
  // The even places below 8 are the x of the first four vertices, one row of the grid. At width 10
  // the two edges of 10 don't fit, so each shrinks to 5 and the middle has no width.
  const columns = (width: number) => build({ type: 'sliced' }, sliced, new Rect(0, 0, width, 100)).out.positions.filter((_, i) => i % 2 === 0 && i < 8)
  expect(columns(100)).toEqual([0, 10, 90, 100])
  expect(columns(10)).toEqual([0, 5, 5, 10])
})
