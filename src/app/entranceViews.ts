/** What phones show before the game has started: the built-in town, and on it what is drawn by hand in the colours of the game. */
import { BuiltInPicture } from '#app/BuiltInPicture'
import { fitScreen } from '#app/fitScreen'
import { app } from '#platform/engine/App'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import { SceneNode } from '#platform/engine/SceneNode'
import { AlignWidget } from '#platform/engine/widgets/AlignWidget'
import { Button } from '#platform/engine/widgets/Button'
import { Color } from '#platform/util/Color'

export const colors = { night: '#060a16', paper: '#fbf0d8', sand: '#f0dfbb', ink: '#2b1c12', dim: '#98a4c8', brass: '#ab7f42', lamp: '#ffcb62' }

export const BUTTON = { width: 220, height: 64 }

const ADVICE = '抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。'
const OWNER = '著作权人及出版单位：萤谷小镇制作组'
/** Larger than any screen. */
const EVERYWHERE = 4096

export interface EntranceViews {
  bg: SceneNode
  declareImg: SceneNode
  splash: SceneNode
  memoryView: SceneNode
  checkingView: SceneNode
  resultView: SceneNode
  close: SceneNode
}

/** `canvas` stands in the middle of the screen. */
export function createEntranceViews(canvas: SceneNode): EntranceViews {
  const bg = addBackground(canvas)
  const declareImg = addDeclaration(canvas, 'declareImg')

  const splash = addNode(canvas, 'splash')
  splash.opacity = 0

  const memoryView = addNode(canvas, 'memoryView')
  addVeil(memoryView)
  addSheet(memoryView, 'paper', 640, 300, colors.paper)
  const checkingView = addWords(memoryView, 'checkingView', '正在检查手机内存……', 24, colors.ink)
  const resultView = addNode(memoryView, 'resultView')
  addWords(resultView, 'words', '手机内存不足，无法流畅运行游戏。\n请换一台手机再试。', 24, colors.ink, 46)
  const close = makeButton(colors.lamp, '退出游戏')
  close.y = -84
  resultView.addChild(close)
  memoryView.active = false
  resultView.active = false
  resultView.opacity = 0
  return { bg, declareImg, splash, memoryView, checkingView, resultView, close }
}

// --- what the scenes share

/** The town; from now on the scene follows the screen. */
export function addBackground(canvas: SceneNode): SceneNode {
  fitScreen()
  app.setResizeCallback(fitScreen)
  const bg = addNode(canvas, 'bg')
  bg.addComponent(BuiltInPicture).show('Entrance')
  return bg
}

export function addDeclaration(canvas: SceneNode, name: string): SceneNode {
  const node = addAtFoot(canvas, name, 40)
  addWords(node, 'declareLabel', `${ADVICE}\n${OWNER}`, 18, colors.dim)
  return node
}

/** `height` above the lower edge, on which the town stands. */
export function addAtFoot(canvas: SceneNode, name: string, height: number): SceneNode {
  const node = addNode(canvas, name)
  const widget = node.addComponent(AlignWidget)
  widget.bottom = height
  widget.realign()
  return node
}

/** Dims what lies below and takes its touches. */
export function addVeil(parent: SceneNode): void {
  const veil = addSheet(parent, 'veil', EVERYWHERE, EVERYWHERE, colors.night)
  veil.opacity = 170
  veil.on('touch-start', () => {})
}

export function makeButton(color: string, title = ''): SceneNode {
  const node = new SceneNode()
  node.setSize(BUTTON.width, BUTTON.height)
  node.addComponent(Button)
  addSheet(node, 'face', BUTTON.width, BUTTON.height, color)
  addWords(node, 'title', title, 26, colors.ink)
  return node
}

export function addNode(parent: SceneNode, name: string, y = 0): SceneNode {
  const node = new SceneNode(name)
  node.setPosition(0, y)
  parent.addChild(node)
  return node
}

/** A sheet with round corners and a brass edge. */
export function addSheet(parent: SceneNode, name: string, width: number, height: number, color: string): SceneNode {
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

export function addWords(parent: SceneNode, name: string, words: string, size: number, color: string, y = 0): SceneNode {
  const node = addNode(parent, name, y)
  const label = node.addComponent(Label)
  label.fontSize = size
  label.color = Color.fromHex(color)
  label.string = words
  return node
}
