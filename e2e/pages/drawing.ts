/** A page for looking at the drawing layer: every kind of picture, clip, mask, capture and blur side by side; with "?lighting" the materials of a battle. */
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'
import type { Glyph } from '#platform/engine/assets/BitmapFont'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { Camera } from '#platform/engine/render/Camera'
import { captureNode } from '#platform/engine/render/capture'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import { ParticleAsset } from '#platform/engine/render/ParticleAsset'
import { ParticleSystem } from '#platform/engine/render/ParticleSystem'
import { RectMask } from '#platform/engine/render/RectMask'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { StencilMask } from '#platform/engine/render/StencilMask'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { Color } from '#platform/util/Color'
import { Snapshot } from '#widgets/capture/Snapshot'
import { addCamera, addNode, addSprite, frame, loadShaders, material, paint, white } from './drawing/kit'
import { lighting, showLighting } from './drawing/lighting'

/** Digits in the middle of cells of 20 x 28. */
async function drawDigits(): Promise<BitmapFont> {
  // Each digit has a cell 20 wide and is centred in it: the 3 is drawn around x 70, in the cell
  // from 60 to 80. The advance of 18 is less than the cell, so neighbouring cells overlap by 2
  // when text is set.
  const glyphs = new Map<string, Glyph>()
  const texture = await paint(200, 28, (context) => {
    Object.assign(context, { font: 'bold 28px serif', fillStyle: 'white', textAlign: 'center' })
    for (let i = 0; i < 10; i++) {
      context.fillText(String(i), i * 20 + 10, 24)
      glyphs.set(String(i), { x: i * 20, y: 0, width: 20, height: 28, dx: 0, dy: 0, advance: 18 })
    }
  })
  const font = new BitmapFont(texture, 28, 28, glyphs)
  font.tint = true
  return font
}

/**
 * The scene functions run without waiting, so the font has to be finished before any scene loads.
 */
const digits = await drawDigits()
const ports = await browserPorts(document.getElementById('game') as HTMLCanvasElement)
/**
 * Shared by all calls of place: a picture's position follows from the order of the calls, so one
 * put in between moves all later ones.
 */
let row = 0
let column = 0
let scene: SceneNode

/** The next place on the page, with its title. */
function place(title: string): SceneNode {
  const node = new SceneNode(title)
  // Nine columns, 140 apart, and rows 130 apart going down: the first picture is at (80, 640), the
  // ninth at (1200, 640), the tenth at (80, 510).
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

function circle(graphics: Graphics, x: number, y: number, radius: number, color = '#40c080'): void {
  graphics.fillColor = Color.fromHex(color)
  graphics.circle(x, y, radius)
  graphics.fill()
}

function showPictures(): void {
  addSprite(place('simple'))
  // A copy, because the border would otherwise change the frame that the other pictures share.
  const sliced = frame.clone()
  sliced.border = { left: 16, right: 16, top: 16, bottom: 16 }
  addSprite(place('sliced'), { type: 'sliced', spriteFrame: sliced }, 110, 60)
  addSprite(place('tiled'), { type: 'tiled' }, 110, 80)
  // Start and range are parts of a full turn, counted from the right against the clock: 0.25 is
  // the top, and -0.25 runs a quarter back, to the right.
  addSprite(place('radial: top to right'), { type: 'filled', fillType: 'radial', fillStart: 0.25, fillRange: -0.25 })
  addSprite(place('radial 70 %'), { type: 'filled', fillType: 'radial', fillStart: 0.25, fillRange: -0.7 })
  addSprite(place('horizontal'), { type: 'filled', fillType: 'horizontal', fillRange: 0.6 })
  addSprite(place('gray'), { gray: true })
  addSprite(place('tint')).node.color = new Color(120, 255, 120)
  addSprite(place('turned 30')).node.angle = 30

  addSprite(place('half opacity')).node.opacity = 128
  addSprite(place('added'), { dstBlend: 'one' })
  // Source times destination plus nothing gives the product: a white part would leave the
  // background as it is, a black one would turn it black.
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
  // The window spans -40 to 40 across, the inner clip -20 to 60 across and -20 to 20 upright. Only
  // what lies in both may show, a piece 60 wide and 40 high out of the 100 x 100 sprite.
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

  // The outer mask keeps radius 38 and the inverted one takes away radius 18, so a ring 20 wide
  // remains of the sprite.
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
  // The mask is taken from the picture of the turned child, so the tiled sprite shows only inside
  // that rounded, tilted shape.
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
  // The view is twice orthoSize high, 100 units, just as the target is 100 pixels high, so the
  // card appears in it at its own scale.
  Object.assign(camera, { groups: ['CaptureScreen'], alignWithScreen: false, orthoSize: 50, clearColor: new Color(0, 60, 60) })
  camera.targetTexture = new RenderTexture(120, 100)
  const seen = new SpriteFrame(camera.targetTexture)
  seen.flipY = true
  addSprite(place('by another camera'), { spriteFrame: seen }, 120, 100)

  // Far outside the visible area, so that it is seen only through its captures.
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

/** A white square on black, through each of the three blurs. */
function showBlurs(): void {
  for (const name of ['BlurHorizontal', 'BlurVertical', 'GaussianBlur']) {
    const source = new SceneNode()
    source.setSize(80, 80)
    addSprite(source, { spriteFrame: white }).node.color = new Color(0, 0, 0)
    // Ten above the middle, so that a picture flipped by one of the two captures is noticed.
    addSprite(source, { spriteFrame: white }, 40, 40).node.y = 10
    // The blurred sprite is not put on the page itself: it is captured a second time, and the
    // finished picture of that is shown. The size is set on the variant made for this sprite, not
    // on the bundle's material.
    const sprite = Snapshot.of(captureNode(source))
    const blur = material(name).variant(sprite)
    blur.setProperty('size', [80, 80])
    sprite.setMaterial(blur)
    place(name).addChild(Snapshot.of(captureNode(sprite.node)).node)
  }
}

const bytes = new DataTexture(1, 2)

function showData(): void {
  // One pixel wide and two high, four bytes each: red comes first, then blue.
  bytes.update(Uint8Array.of(255, 0, 0, 255, 0, 0, 255, 255))
  addSprite(place('bytes'), { spriteFrame: new SpriteFrame(bytes) })
}

function showParticles(): void {
  const jet = addNode(place('particles'), -45).addComponent(ParticleSystem)
  // The object is declared further down, which works because this runs only when the last
  // statement of the module loads the scene.
  drawing.jet = jet
  jet.asset = new ParticleAsset({ texture: '', emissionRate: 200, limit: 400, angle: 0, spread: 20, speed: [45, 90], startColor: '#00ff00' }, white)
}

const film = { player: null as unknown as VideoPlayer, events: [] as string[], record }

/** Half a second of yellow, twice as wide as high. */
async function record(): Promise<string> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 128, height: 64 })
  const context = Object.assign(canvas.getContext('2d') as CanvasRenderingContext2D, { fillStyle: '#ffff00' })
  const recorder = new MediaRecorder(canvas.captureStream())
  // Started without a time slice, the recorder gives all its data in one event after stop; the
  // listener is there before.
  const recorded = new Promise<BlobEvent>((resolve) => recorder.addEventListener('dataavailable', resolve))
  recorder.start()
  // 15 rounds of 35 ms make 525 ms. The stream takes a new frame when the canvas is painted, so
  // the same yellow is painted again each time.
  for (let i = 0; i < 15; i++) {
    context.fillRect(0, 0, 128, 64)
    await new Promise((resolve) => setTimeout(resolve, 35))
  }
  recorder.stop()
  return URL.createObjectURL((await recorded).data)
}

function showFilm(): void {
  const node = addNode(place('film'))
  node.setSize(80, 80)
  film.player = node.addComponent(VideoPlayer)
  film.player.eventHandlers.push((_player, event) => film.events.push(event))
}

registerScene('empty', () => {})
registerScene('drawing', (root) => {
  scene = root
  addCamera(root).clearColor = Color.fromHex('#283450')
  for (const show of [showPictures, showShapes, showClips, showTexts, showDigits, showCaptures, showBlurs, showData, showParticles, showFilm]) show()
})
registerScene('lighting', showLighting)

/** Size, first and last pixel of a capture of a card that is blue with a red foot, and lies under something green. */
function readCard(): number[][] {
  const sheet = (parent: SceneNode, y: number, height: number, color: string) => {
    const node = addNode(parent, 0, y)
    node.setSize(300, height)
    const graphics = node.addComponent(Graphics)
    graphics.fillColor = Color.fromHex(color)
    graphics.rect(-150, -height / 2, 300, height)
    graphics.fill()
    return node
  }
  // The card reaches from -100 to 100, and the foot, 20 high around -90, fills its lowest 20. The
  // green sheet is a sibling added after the card and must not get into the capture.
  const table = addNode(app.scene.root, 640, 360)
  const card = sheet(table, 0, 200, '#0000ff')
  sheet(card, -90, 20, '#ff0000')
  sheet(table, 0, 200, '#00ff00')
  const picture = captureNode(card)
  const pixels = picture.readPixels()
  picture.destroy()
  table.destroy()
  return [[picture.width, picture.height], [...pixels.subarray(0, 4)], [...pixels.subarray(-4)]]
}

const drawing = { app, sockets: ports.sockets, readCard, bytes, film, lighting, jet: null as unknown as ParticleSystem }
export type Drawing = typeof drawing

app.boot(ports, 'empty')
// The scenes fetch their materials without waiting, so the bundle has to be loaded first.
await loadShaders()
// Set only once the scene is loaded, so that the presence of window.drawing also tells that the
// page is ready.
app.loadScene(location.search === '?lighting' ? 'lighting' : 'drawing', () => Object.assign(window, { drawing }))
