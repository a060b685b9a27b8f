/** The cameras and images that only battles need. The first battle adds them to the main scene; between battles they are switched off. */
import { LightImgCam } from '#battle/light/LightImgCam'
import { LightingMapRenderTexture } from '#battle/light/LightingMapRenderTexture'
import { ShadowMapPainter } from '#battle/light/ShadowMapPainter'
import { ShadowMapRenderTexture } from '#battle/light/ShadowMapRenderTexture'
import type { TargetCamera } from '#battle/light/TargetCamera'
import { app } from '#platform/engine/App'
import { Camera } from '#platform/engine/render/Camera'
import { Graphics } from '#platform/engine/render/Graphics'
import { Sprite } from '#platform/engine/render/Sprite'
import { SceneNode } from '#platform/engine/SceneNode'
import { Color } from '#platform/util/Color'

/** Scene units across a flashlight's picture: enough for the longest sight. */
const LIGHT_IMG_SIZE = 1500
/**
 * Alpha 0 keeps the parts of a target texture that nothing is drawn on see-through.
 */
const TRANSPARENT = new Color(0, 0, 0, 0)

/** A camera whose images are switched off draws nothing. */
export function switchLighting(on: boolean): void {
  const canvas = app.scene.find('Canvas')
  if (!canvas) return
  // The image's node stands for the whole set: switching off only deactivates it, so later battles
  // find it and add nothing twice. Switching off before the first battle finds no nodes and
  // changes nothing.
  if (on && !canvas.find('LigthImg')) addBattleNodes(canvas)
  for (const name of ['LightingMapImg', 'LigthImg']) {
    const node = canvas.find(name)
    if (node) node.active = on
  }
}

function addBattleNodes(canvas: SceneNode): void {
  const passCamera = addCamera(canvas, 'CutThroughCamera', 'default')
  // Takes over the main camera's clear colour, or null if there is no such camera.
  passCamera.clearColor = canvas.find('Main Camera')?.getComponent(Camera)?.clearColor ?? null
  const passUiCamera = addCamera(canvas, 'CutThroughUICamera', 'CutThroughUI')
  passUiCamera.priority = 1
  // Both start switched off, and `switchLighting` doesn't touch them: whoever needs them has to
  // activate their nodes.
  passCamera.node.active = passUiCamera.node.active = false

  const lightImg = addNode(canvas, 'LigthImg', 'LigthImg')
  lightImg.addComponent(Sprite).sizeMode = 'custom'
  lightImg.setSize(LIGHT_IMG_SIZE, LIGHT_IMG_SIZE)
  LightImgCam.setImgNode(lightImg)

  const sightMask = addNode(canvas, 'ShadowMapImg', 'ShadowMap')
  // Not among the names that `switchLighting` turns on, so it stays inactive until other code
  // activates it.
  sightMask.active = false
  sightMask.addComponent(Graphics)
  ShadowMapPainter.inst = sightMask.addComponent(ShadowMapPainter)

  addTargetCamera(canvas, 'LigthImgCam', 'LigthImg', LightImgCam)
  // Drawn after the flashlight's picture, because it reads that picture.
  addTargetCamera(canvas, 'LightingMapCamera', 'LightingMap', LightingMapRenderTexture).priority = 1
  addTargetCamera(canvas, 'ShadowMapCamera', 'ShadowMap', ShadowMapRenderTexture)
}

/**
 * `kind` decides which class's static `resultTexture` gets the target. `attach` creates the first
 * texture at once and needs the camera, so it can't be left out: `onDestroy` uses the camera too.
 */
function addTargetCamera(canvas: SceneNode, name: string, group: string, kind: new () => TargetCamera): Camera {
  const camera = addCamera(canvas, name, group)
  camera.clearColor = TRANSPARENT
  camera.node.addComponent(kind).attach(camera)
  return camera
}

function addCamera(canvas: SceneNode, name: string, group: string): Camera {
  const camera = addNode(canvas, name).addComponent(Camera)
  // Replaces the whole list, so the camera draws this one group. Its own node stays in the group
  // 'default'.
  camera.groups = [group]
  return camera
}

/**
 * Doesn't look for an existing node of that name; the check in `switchLighting` prevents doubles.
 */
function addNode(canvas: SceneNode, name: string, group = 'default'): SceneNode {
  const node = new SceneNode(name)
  canvas.addChild(node)
  node.group = group
  return node
}
