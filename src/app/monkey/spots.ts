/** Finds everything on the screen that can be tapped. */
import { GlobalValue } from '#common/GlobalValue'
import { app } from '#platform/engine/App'
import type { SceneNode } from '#platform/engine/SceneNode'
import { hearsTouches } from '#platform/engine/touchNodes'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiTextInput } from '#platform/ui/FuiTextInput'

export interface Spot {
  path: string
  x: number
  y: number
  /** Whether more of it can be pulled up into view. */
  hasMore: boolean
  /** None for a mere place. */
  object?: FuiObject
}

function takesTaps(object: FuiObject): boolean {
  return object instanceof FuiButton || object instanceof FuiTextInput || object.has(FuiEvents.CLICK) || object.has(FuiEvents.TOUCH_BEGIN)
}

function hasMore(object: FuiObject): boolean {
  const pane = object instanceof FuiComponent ? object.scrollPane : null
  return !!pane && pane.contentHeight > pane.viewHeight + 1 && !pane.atBottom
}

/** Everything that takes taps and isn't covered in its middle. */
export function spots(): Spot[] {
  const root = FuiRoot.inst
  const found: Spot[] = []
  const walk = (node: SceneNode, above: string) => {
    // Cheats of the managers are left out, because they break things on purpose.
    if (!node.active || node.name === 'debugBar') return
    const object = node.owner as FuiObject | null
    const isObject = object?.node === node && !!object.root
    const path = isObject ? `${above}/${object.name || object.packageItem?.name || ''}` : above
    if (isObject && (takesTaps(object) || hearsTouches(node))) {
      const { x, y } = object.localToGlobal(object.width / 2, object.height / 2)
      let hit: SceneNode | null | undefined = root.fuiHit(x, y)?.node
      while (hit && hit !== node) hit = hit.parent
      // In a battle the root takes no touches, and each control listens for itself.
      if (hit || (!root.touchable && GlobalValue.isInBattle))
        found.push({ object, hasMore: hasMore(object), path: path.replace(/\/+/g, '/').replace(/\/$/, ''), x: x / root.width, y: y / root.height })
    }
    for (const child of node.children) walk(child, path)
  }
  walk(app.scene.root, '')
  return found.filter(({ x, y }) => x > 0 && x < 1 && y > 0 && y < 1)
}
