import { ChannelAdapter } from '#app/ChannelAdapter'
import { GameEnterance } from '#app/GameEnterance'
import { HotPatch } from '#app/patch/HotPatch'
import { Camera } from '#platform/engine/render/Camera'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { AlignWidget } from '#platform/engine/widgets/AlignWidget'
import { Color } from '#platform/util/Color'

const NIGHT = Color.fromHex('#0a1024')

registerScene('gameEntrance', (root) => {
  const canvas = addCanvas(root)
  canvas.addComponent(GameEnterance)
})

registerScene('hotpatch', (root) => {
  addCanvas(root).addComponent(HotPatch)
})

registerScene('main', (root) => {
  const canvas = addCanvas(root)
  const capture = addCamera(canvas, 'CaptureScreenCamera', 'CaptureScreen')
  capture.alignWithScreen = false
  capture.node.active = false
  addNode(root, 'Channel').addComponent(ChannelAdapter)
})

/** The middle of the screen, with the camera that shows it. */
function addCanvas(root: SceneNode): SceneNode {
  const canvas = addNode(root, 'Canvas')
  Object.assign(canvas.addComponent(AlignWidget), { left: 0, right: 0, top: 0, bottom: 0 })
  addCamera(canvas, 'Main Camera', 'default').clearColor = NIGHT
  return canvas
}

function addCamera(parent: SceneNode, name: string, group: string): Camera {
  const camera = addNode(parent, name).addComponent(Camera)
  camera.groups = [group]
  return camera
}

function addNode(parent: SceneNode, name: string): SceneNode {
  const node = new SceneNode(name)
  parent.addChild(node)
  return node
}
