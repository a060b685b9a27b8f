import type { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import type { Overlay } from '#platform/ports'
import { Matrix } from '#platform/util/Matrix'

/** Films and web pages lie above all that the game draws. The game tells here when one has to make way. */
export const filmHooks = {
  isCovered: (_node: SceneNode): boolean => false,
}

/** Whether a film or web page may be seen at its node. */
export function isInSight(node: SceneNode): boolean {
  return node.activeInHierarchy && !filmHooks.isCovered(node)
}

const box = new Matrix()
const canvas = new Matrix()

/** Gives an element above the canvas the position and size of a node. */
export function placeOver(node: SceneNode, overlay: Overlay, isShown = node.activeInHierarchy): void {
  const { width, height, anchorX, anchorY } = node
  // Box and canvas have their origin at the top left corner and y down; nodes and world have y up.
  box.set(1, 0, 0, -1, -anchorX * width, (1 - anchorY) * height)
  canvas.set(view.scale, 0, 0, -view.scale, 0, view.size.height * view.scale)
  canvas.multiply(canvas, node.engWorld()).multiply(canvas, box)
  overlay.place(canvas, width, height, opacityOf(node), isShown)
}

/** Makes an element above the canvas cover the screen. */
export function placeOverScreen(node: SceneNode, overlay: Overlay, isShown: boolean): void {
  overlay.place(canvas.set(view.scale, 0, 0, view.scale, 0, 0), view.size.width, view.size.height, opacityOf(node), isShown)
}

function opacityOf(node: SceneNode): number {
  let opacity = 1
  for (let one: SceneNode | null = node; one; one = one.parent) opacity *= one.opacity / 255
  return opacity
}
