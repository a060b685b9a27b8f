import type { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import type { Overlay } from '#platform/ports'
import { Matrix } from '#platform/util/Matrix'

const box = new Matrix()
const canvas = new Matrix()

/** Gives an element above the canvas the position and size of a node. */
export function placeOver(node: SceneNode, overlay: Overlay): void {
  const { width, height, anchorX, anchorY } = node
  // Box and canvas have their origin at the top left corner and y down; nodes and world have y up.
  box.set(1, 0, 0, -1, -anchorX * width, (1 - anchorY) * height)
  canvas.set(view.scale, 0, 0, -view.scale, 0, view.size.height * view.scale)
  canvas.multiply(canvas, node.engWorld()).multiply(canvas, box)
  overlay.place(canvas, width, height, opacityOf(node), node.activeInHierarchy)
}

/** Makes an element above the canvas cover the screen while the node is visible. */
export function placeOverScreen(node: SceneNode, overlay: Overlay): void {
  overlay.place(canvas.set(view.scale, 0, 0, view.scale, 0, 0), view.size.width, view.size.height, opacityOf(node), node.activeInHierarchy)
}

function opacityOf(node: SceneNode): number {
  let opacity = 1
  for (let one: SceneNode | null = node; one; one = one.parent) opacity *= one.opacity / 255
  return opacity
}
