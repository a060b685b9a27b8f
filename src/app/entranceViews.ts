/** Draws what phones show before the game starts, when no UI package except the built-in one is loaded. */
import { BuiltInPicture } from '#app/BuiltInPicture'
import { fitScreen } from '#app/fitScreen'
import { app } from '#platform/engine/App'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import { SceneNode } from '#platform/engine/SceneNode'
import { AlignWidget } from '#platform/engine/widgets/AlignWidget'
import { Button } from '#platform/engine/widgets/Button'
import { Color } from '#platform/util/Color'

export const colors = {
  night: '#060a16',
  control: '#2a3666',
  paper: '#fbf0d8',
  sand: '#f0dfbb',
  ink: '#2b1c12',
  dim: '#98a4c8',
  brass: '#ab7f42',
  lamp: '#ffcb62',
}

export const BUTTON = { width: 220, height: 64 }

const ADVICE = '抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。'
const OWNER = '著作权人及出版单位：萤谷小镇制作组'
/** Larger than any screen. */
const OVERLAY_SIZE = 4096

export interface EntranceViews {
  bg: SceneNode
  declareImg: SceneNode
  splash: SceneNode
  memoryView: SceneNode
  checkingView: SceneNode
  resultView: SceneNode
  close: SceneNode
}

/** `canvas` must be in the middle of the screen. */
export function createEntranceViews(canvas: SceneNode): EntranceViews {
  const bg = addBackground(canvas)
  const declareImg = addDeclaration(canvas, 'declareImg')

  const splash = addNode(canvas, 'splash')
  splash.opacity = 0

  const memoryView = addNode(canvas, 'memoryView')
  addOverlay(memoryView)
  addPaper(memoryView, 640, 300)
  const checkingView = addText(memoryView, 'checkingView', '正在检查手机内存……', 24, colors.ink)
  const resultView = addNode(memoryView, 'resultView')
  addText(resultView, 'words', '手机内存不足，无法流畅运行游戏。\n请换一台手机再试。', 24, colors.ink, 46)
  const close = makeButton(colors.lamp, '退出游戏')
  close.y = -84
  resultView.addChild(close)
  memoryView.active = false
  resultView.active = false
  resultView.opacity = 0
  return { bg, declareImg, splash, memoryView, checkingView, resultView, close }
}

// --- helpers for all scenes before the game

/** Adds the picture of the town. From now on, the scene adapts to the screen's size. */
export function addBackground(canvas: SceneNode): SceneNode {
  fitScreen()
  app.setResizeCallback(fitScreen)
  const bg = addNode(canvas, 'bg')
  bg.addComponent(BuiltInPicture).show('Entrance')
  return bg
}

export function addDeclaration(canvas: SceneNode, name: string): SceneNode {
  const node = addAtBottom(canvas, name, 40)
  addText(node, 'declareLabel', `${ADVICE}\n${OWNER}`, 18, colors.dim)
  return node
}

/** Adds a node that stays `height` above the screen's lower edge. */
export function addAtBottom(canvas: SceneNode, name: string, height: number): SceneNode {
  const node = addNode(canvas, name)
  const widget = node.addComponent(AlignWidget)
  widget.bottom = height
  widget.realign()
  return node
}

/** Darkens everything below and blocks its touches. */
export function addOverlay(parent: SceneNode): void {
  const overlay = addPanel(parent, 'veil', OVERLAY_SIZE, OVERLAY_SIZE, colors.night)
  overlay.opacity = 170
  overlay.on('touch-start', () => {})
}

export function makeButton(color: string, title = '', words = colors.ink): SceneNode {
  const node = new SceneNode()
  node.setSize(BUTTON.width, BUTTON.height)
  node.addComponent(Button)
  addPanel(node, 'face', BUTTON.width, BUTTON.height, color)
  addText(node, 'title', title, 26, words)
  return node
}

export function addNode(parent: SceneNode, name: string, y = 0): SceneNode {
  const node = new SceneNode(name)
  node.setPosition(0, y)
  parent.addChild(node)
  return node
}

/** Adds the sheet of a dialog, with a thin line inside its border. */
export function addPaper(parent: SceneNode, width: number, height: number): SceneNode {
  const node = addPanel(parent, 'paper', width, height, colors.paper)
  const line = addNode(node, 'line').addComponent(Graphics)
  line.strokeColor = Color.fromHex(colors.brass)
  line.lineWidth = 1.5
  line.roundRect(12 - width / 2, 12 - height / 2, width - 24, height - 24, 8)
  line.stroke()
  return node
}

/** Adds a rectangle with round corners and a border. */
export function addPanel(parent: SceneNode, name: string, width: number, height: number, color: string): SceneNode {
  const node = addNode(parent, name)
  node.setSize(width, height)
  const graphics = node.addComponent(Graphics)
  graphics.fillColor = Color.fromHex(color)
  graphics.strokeColor = Color.fromHex(colors.brass)
  graphics.lineWidth = 2.5
  graphics.roundRect(-width / 2, -height / 2, width, height, Math.min(18, height / 2))
  graphics.fill()
  graphics.stroke()
  return node
}

export function addText(parent: SceneNode, name: string, text: string, size: number, color: string, y = 0): SceneNode {
  const node = addNode(parent, name, y)
  const label = node.addComponent(Label)
  label.fontSize = size
  label.color = Color.fromHex(color)
  label.string = text
  return node
}
