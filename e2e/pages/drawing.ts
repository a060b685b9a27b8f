/** A page for looking at the drawing layer: every kind of picture, clip, mask and capture side by side. */
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'
import type { Glyph } from '#platform/engine/assets/BitmapFont'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { Camera } from '#platform/engine/render/Camera'
import { captureNode } from '#platform/engine/render/capture'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import { RectMask } from '#platform/engine/render/RectMask'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { StencilMask } from '#platform/engine/render/StencilMask'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { Color } from '#platform/util/Color'

/** An arrow up on a frame, so that turned, flipped and stretched pictures give themselves away. */
async function drawPicture(): Promise<Texture> {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 64
  const context = canvas.getContext('2d') as CanvasRenderingContext2D
  context.fillStyle = '#b5651d'
  context.beginPath()
  context.roundRect(0, 0, 64, 64, 16)
  context.fill()
  context.fillStyle = 'rgb(255 240 200 / 0.5)'
  context.beginPath()
  context.roundRect(8, 8, 48, 48, 8)
  context.fill()
  context.fillStyle = '#104080'
  context.fill(new Path2D('M32 12 L50 34 H38 V52 H26 V34 H14 Z'))
  return new Texture(64, 64, await createImageBitmap(canvas))
}

/** Digits in the middle of cells of 20 x 28. */
async function drawDigits(): Promise<BitmapFont> {
  const canvas = document.createElement('canvas')
  canvas.width = 200
  canvas.height = 28
  const context = canvas.getContext('2d') as CanvasRenderingContext2D
  Object.assign(context, { font: 'bold 28px serif', fillStyle: 'white', textAlign: 'center' })
  const glyphs = new Map<string, Glyph>()
  for (let i = 0; i < 10; i++) {
    context.fillText(String(i), i * 20 + 10, 24)
    glyphs.set(String(i), { x: i * 20, y: 0, width: 20, height: 28, dx: 0, dy: 0, advance: 18 })
  }
  const font = new BitmapFont(new Texture(200, 28, await createImageBitmap(canvas)), 28, 28, glyphs)
  font.tint = true
  return font
}

const digits = await drawDigits()
const [ports, texture] = await Promise.all([browserPorts(document.getElementById('game') as HTMLCanvasElement), drawPicture()])
const frame = new SpriteFrame(texture)
let row = 0
let column = 0
let scene: SceneNode

/** The next place on the page, with its title. */
function place(title: string): SceneNode {
  const node = new SceneNode(title)
  node.setPosition(80 + column * 140, 640 - row * 130)
  const words = addNode(node, 0, -55)
  const label = words.addComponent(Label)
  label.fontSize = 13
  label.string = title
  scene.addChild(node)
  column = (column + 1) % 9
  if (column === 0) row++
  return node
}

function addNode(parent: SceneNode, x = 0, y = 0): SceneNode {
  const node = new SceneNode()
  node.setPosition(x, y)
  parent.addChild(node)
  return node
}

function addSprite(parent: SceneNode, change: Partial<Sprite> = {}, width = 80, height = 80): Sprite {
  const sprite = addNode(parent).addComponent(Sprite)
  sprite.sizeMode = 'custom'
  sprite.node.setSize(width, height)
  Object.assign(sprite, { spriteFrame: frame }, change)
  return sprite
}

function circle(graphics: Graphics, x: number, y: number, radius: number, color = '#40c080'): void {
  graphics.fillColor = Color.fromHex(color)
  graphics.circle(x, y, radius)
  graphics.fill()
}

function showPictures(): void {
  addSprite(place('simple'))
  const sliced = frame.clone()
  sliced.border = { left: 16, right: 16, top: 16, bottom: 16 }
  addSprite(place('sliced'), { type: 'sliced', spriteFrame: sliced }, 110, 60)
  addSprite(place('tiled'), { type: 'tiled' }, 110, 80)
  addSprite(place('radial: top to right'), { type: 'filled', fillType: 'radial', fillStart: 0.25, fillRange: -0.25 })
  addSprite(place('radial 70 %'), { type: 'filled', fillType: 'radial', fillStart: 0.25, fillRange: -0.7 })
  addSprite(place('horizontal'), { type: 'filled', fillType: 'horizontal', fillRange: 0.6 })
  addSprite(place('gray'), { gray: true })
  addSprite(place('tint')).node.color = new Color(120, 255, 120)
  addSprite(place('turned 30')).node.angle = 30

  addSprite(place('half opacity')).node.opacity = 128
  addSprite(place('added'), { dstBlend: 'one' })
  addSprite(place('multiplied'), { srcBlend: 'dstColor', dstBlend: 'zero' })
}

function showShapes(): void {
  const graphics = addNode(place('shapes')).addComponent(Graphics)
  graphics.fillColor = Color.fromHex('#ffcc4080')
  graphics.roundRect(-50, -40, 60, 60, 12)
  graphics.fill()
  graphics.lineWidth = 4
  graphics.strokeColor = Color.fromHex('#ffffff')
  graphics.stroke()
  circle(graphics, 25, 15, 22)
  graphics.lineJoin = graphics.lineCap = 'round'
  graphics.moveTo(-40, -35)
  graphics.lineTo(0, -20)
  graphics.lineTo(40, -35)
  graphics.stroke()
}

function showClips(): void {
  const outer = place('clip in a clip')
  const window = addNode(outer)
  window.setSize(80, 80)
  window.addComponent(RectMask)
  const inner = addNode(window, 20, 0)
  inner.setSize(80, 40)
  inner.addComponent(RectMask)
  addSprite(inner, {}, 100, 100)

  const hole = addNode(place('inverted mask')).addComponent(StencilMask)
  hole.inverted = true
  circle(hole.graphics, 0, 0, 20)
  addSprite(hole.node)

  const ring = addNode(place('inverted in a mask')).addComponent(StencilMask)
  circle(ring.graphics, 0, 0, 38)
  const cut = addNode(ring.node).addComponent(StencilMask)
  cut.inverted = true
  circle(cut.graphics, 0, 0, 18)
  addSprite(cut.node)

  const shaped = addNode(place('picture as mask'))
  const shape = addSprite(shaped, {}, 60, 60)
  shape.node.angle = 45
  addSprite(shaped, { type: 'tiled' }, 100, 100)
  shaped.addComponent(StencilMask).source = shape.node
}

function showTexts(): void {
  const label = addNode(place('texts')).addComponent(Label)
  const style = { font: '', size: 26, color: 0xffe0a0 }
  label.node.setSize(110, 70)
  label.block = {
    width: 110,
    height: 70,
    runs: [
      { text: '萤谷小镇', x: 0, y: 0, style },
      { text: 'Outline', x: 0, y: 34, style: { ...style, color: 0xffffff, stroke: 3, strokeColor: 0xa02020, bold: true } },
    ],
  }
}

function showDigits(): void {
  const score = addNode(place('bitmap font')).addComponent(Label)
  score.font = digits
  score.string = '20790'
  score.color = Color.fromHex('#ff9040')
}

/** A subtree in a group of its own, which only a second camera shows; and pictures of one node alone. */
function showCaptures(): void {
  const card = addNode(scene, 300, 100)
  addSprite(card)
  card.group = 'CaptureScreen'
  const camera = addNode(scene, 300, 100).addComponent(Camera)
  Object.assign(camera, { groups: ['CaptureScreen'], alignWithScreen: false, orthoSize: 50, clearColor: new Color(0, 60, 60) })
  camera.targetTexture = new RenderTexture(120, 100)
  const seen = new SpriteFrame(camera.targetTexture)
  seen.flipY = true
  addSprite(place('by another camera'), { spriteFrame: seen }, 120, 100)

  const source = addNode(scene, -500, -500)
  source.setSize(80, 60)
  circle(addNode(source).addComponent(Graphics), 0, 0, 40, '#3050c0')
  addSprite(source, {}, 40, 40)
  const picture = captureNode(source)
  const upright = new SpriteFrame(picture)
  upright.flipY = true
  addSprite(place('captured'), { spriteFrame: upright }, 80, 60)
  addSprite(place('captured, not flipped'), { spriteFrame: new SpriteFrame(picture) }, 80, 60)
}

registerScene('drawing', (root) => {
  scene = root
  const camera = new SceneNode('camera')
  camera.setPosition(640, 360)
  root.addChild(camera)
  camera.addComponent(Camera).clearColor = Color.fromHex('#283450')
  for (const show of [showPictures, showShapes, showClips, showTexts, showDigits, showCaptures]) show()
})
app.boot(ports, 'drawing')
app.setStatsVisible(true)
Object.assign(window, { app })
