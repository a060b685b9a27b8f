/*
 * Registers the builders of four scenes under the names by which they are loaded. Each builder
 * gets the scene's root, adds a canvas with a main camera and then attaches what runs the scene.
 * Two of them fetch that component with a dynamic import, so their canvas exists before the
 * component does. The main scene gets a second camera, the picture for the lights and the channel
 * node instead.
 */
import { ChannelAdapter } from '#app/ChannelAdapter'
import { addBackground } from '#app/entranceViews'
import { GameEnterance } from '#app/GameEnterance'
import { SizeAdapter } from '#framework/ui/SizeAdapter'
import { app } from '#platform/engine/App'
import { Camera } from '#platform/engine/render/Camera'
import { DataTexture } from '#platform/engine/render/DataTexture'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { AlignWidget } from '#platform/engine/widgets/AlignWidget'
import { Color } from '#platform/util/Color'
import { LightingMapMaterialMgr } from '#services/scene/LightingMapMaterialMgr'

const NIGHT = Color.fromHex('#0a1024')

registerScene('gameEntrance', (root) => {
  const canvas = addCanvas(root)
  canvas.addComponent(GameEnterance)
})

registerScene('hotpatch', (root) => {
  const canvas = addCanvas(root)
  // At once, or the screen would be dark until the code is there.
  addBackground(canvas)
  // The failure handler is the second argument of `then`, so it covers a failed import but not an
  // error thrown while the component is added. Without the patch code the game goes on to the main
  // scene.
  import('#app/patch/HotPatch').then(
    ({ HotPatch }) => canvas.addComponent(HotPatch),
    (error) => {
      console.error(error)
      app.loadScene('main')
    },
  )
})

registerScene('webTestEntrance', (root) => {
  const canvas = addCanvas(root)
  void import('#app/testEntrance/WebTestEntrance').then(({ WebTestEntrance }) => canvas.addComponent(WebTestEntrance))
})

registerScene('main', (root) => {
  const canvas = addCanvas(root)
  const capture = addCamera(canvas, 'CaptureScreenCamera', 'CaptureScreen')
  capture.alignWithScreen = false
  // Starts switched off, so it has to be activated by whoever wants a capture.
  capture.node.active = false
  addLightingMapImage(canvas)
  addNode(root, 'Channel').addComponent(ChannelAdapter)
})

/** Adds the scene's main node, in the middle of the screen, with its camera. */
function addCanvas(root: SceneNode): SceneNode {
  const canvas = addNode(root, 'Canvas')
  // A distance of 0 on all four sides stretches the canvas over its parent, whatever the size of
  // the screen.
  Object.assign(canvas.addComponent(AlignWidget), { left: 0, right: 0, top: 0, bottom: 0 })
  addCamera(canvas, 'Main Camera', 'default').clearColor = NIGHT
  return canvas
}

/** The white picture on which a battle's lights are drawn. Inactive outside battles. */
function addLightingMapImage(canvas: SceneNode): void {
  const node = addNode(canvas, 'LightingMapImg')
  node.active = false
  // Neither camera of the main scene lists this group, so a camera that does is needed to draw the
  // picture.
  node.group = 'LightingMap'
  node.setAnchor(0, 0)
  // One opaque white texel is enough, because the sprite is stretched to its node's size.
  const white = new DataTexture(1, 1)
  white.update(Uint8Array.of(255, 255, 255, 255))
  const sprite = node.addComponent(Sprite)
  sprite.spriteFrame = new SpriteFrame(white)
  // Drawn without blending, because the alpha channel contains data too.
  sprite.dstBlend = 'zero'
  node.addComponent(SizeAdapter)
  node.addComponent(LightingMapMaterialMgr)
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
