/** What phones show before any package is there: drawn by hand, in the colours of the game. */
import { app } from '#platform/engine/App'
import { Graphics } from '#platform/engine/render/Graphics'
import { Label } from '#platform/engine/render/Label'
import { SceneNode } from '#platform/engine/SceneNode'
import { Color } from '#platform/util/Color'

export const colors = { night: '#0a1024', paper: '#fbf0d8', ink: '#2b1c12', dim: '#98a4c8', trough: '#202b55', lamp: '#ffcb62' }

export const ADVICE = '抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。\n适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。'

export interface EntranceViews {
  splash: SceneNode
  memoryView: SceneNode
  checkingView: SceneNode
  resultView: SceneNode
  close: SceneNode
}

/** `canvas` stands in the middle of the screen. */
export function createEntranceViews(canvas: SceneNode): EntranceViews {
  const screen = app.getScreenSize()
  addWords(canvas, 'declareImg', ADVICE, 20, colors.dim, -290)

  const splash = addSheet(canvas, 'splash', screen.width, screen.height, colors.night)
  addWords(splash, 'logo', '萤谷小镇', 84, colors.lamp)
  splash.opacity = 0

  const memoryView = addSheet(canvas, 'memoryView', 640, 320, colors.paper)
  const checkingView = addWords(memoryView, 'checkingView', '正在检查手机内存……', 26, colors.ink)
  const resultView = addNode(memoryView, 'resultView')
  addWords(resultView, 'words', '手机内存不足，无法流畅运行游戏。\n请换一台手机再试。', 26, colors.ink, 40)
  const close = addSheet(resultView, 'close', 240, 64, colors.lamp, -90)
  addWords(close, 'title', '退出游戏', 26, colors.ink)
  memoryView.active = false
  resultView.active = false
  resultView.opacity = 0
  return { splash, memoryView, checkingView, resultView, close }
}

export function addNode(parent: SceneNode, name: string, y = 0): SceneNode {
  const node = new SceneNode(name)
  node.setPosition(0, y)
  parent.addChild(node)
  return node
}

export function addSheet(parent: SceneNode, name: string, width: number, height: number, color: string, y = 0): SceneNode {
  const node = addNode(parent, name, y)
  node.setSize(width, height)
  const graphics = node.addComponent(Graphics)
  graphics.fillColor = Color.fromHex(color)
  graphics.roundRect(-width / 2, -height / 2, width, height, 16)
  graphics.fill()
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
