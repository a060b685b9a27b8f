/*
 * Boots the app once with headless ports, then checks labels through the text dump of the drawing
 * port and glyph geometry through the raw buffers. Both tests share `digits` and change its flags,
 * so each sets the flags it relies on.
 */
import { expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { buildGlyphs } from '#platform/engine/render/glyphs'
import { Label } from '#platform/engine/render/Label'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { Color } from '#platform/util/Color'

const ports = headlessPorts({ draw: true })
registerScene('words', () => {})
app.boot(ports, 'words')
ports.clock.advance(20)

const digits = new BitmapFont(
  new Texture(100, 50),
  20,
  24,
  new Map([
    ['1', { x: 0, y: 0, width: 10, height: 20, dx: 1, dy: 2, advance: 12 }],
    ['2', { x: 50, y: 25, width: 10, height: 20, dx: 1, dy: 2, advance: 12 }],
  ]),
)

function look(): string | undefined {
  return ports.draw?.dump().split('\n')[1].trim()
}

test('a label gives its node the size of its text, and changes its counterpart with the kind of font', () => {
  const node = new SceneNode()
  app.scene.root.addChild(node)
  const label = node.addComponent(Label)
  label.string = '灯火\n通明了'
  // The wider line has three characters of 20, and two lines of 25 make the height.
  expect([node.width, node.height]).toEqual([60, 50])
  expect(look()).toBe('(0, 0) text "灯火 通明了" 60 x 50')

  // A new colour only changes the face's look, without a new layout, hence exactly one push.
  const pushes = ports.draw?.pushes ?? 0
  label.color = Color.fromHex('#ff8000')
  expect([look(), ports.draw?.pushes]).toEqual(['(0, 0) text "灯火 通明了" 60 x 50 #ff8000', pushes + 1])

  label.string = '2?1'
  label.font = digits
  // "?" has no glyph in `digits` and takes no room: two glyphs give 4 triangles and 2 x 12 of
  // width.
  expect(look()).toBe('(0, 0) mesh of 4 triangles 24 x 24')
  digits.tint = true
  // Setting `tint` notifies no label; the new font size forces the layout that picks it up.
  label.fontSize = 40
  expect(look()).toBe('(0, 0) mesh of 4 triangles 24 x 24 #ff8000')
  label.block = { width: 10, height: 10, runs: [{ text: 'x', x: 0, y: 0, style: { font: '', size: 10, color: 0 } }] }
  // A block leaves the node's size alone and ignores the label's colour.
  expect(look()).toBe('(0, 0) text "x" 24 x 24')
  node.destroy()
  expect(ports.draw?.livingCount).toBe(1)
})

test('glyphs stand one after another from the top left of the box, y up', () => {
  digits.scaleWithSize = true
  digits.tint = true
  const block = { width: 0, height: 0, runs: [{ text: '12', x: 5, y: 3, style: { font: digits, size: 10, color: 0x102030 } }] }
  // The scale is 10 / 20, so the first corner is at x = -50 + 5 + 0.5 and y = 20 - 3 - 1.
  const { vertices, indices } = buildGlyphs(block, digits, -50, 20)
  const floats = new Float32Array(vertices)
  const corner = (vertex: number) => [...floats.slice(vertex * 5, vertex * 5 + 4)]
  expect([corner(0), corner(3), corner(4)]).toEqual([
    [-44.5, 16, 0, 0],
    [-39.5, 6, expect.closeTo(0.1), expect.closeTo(0.4)],
    [-38.5, 16, 0.5, 0.5],
  ])
  // The colour's four bytes follow the four floats of a vertex.
  expect([...new Uint8Array(vertices, 16, 4)]).toEqual([0x10, 0x20, 0x30, 255])
  expect([...indices]).toEqual([0, 1, 2, 1, 3, 2, 4, 5, 6, 5, 7, 6])
})
