import { NodeComponent } from '#platform/engine/NodeComponent'
import { Graphics } from '#platform/engine/render/Graphics'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

/** Paints what is in sight, white on a transparent ground. While it is empty its node is inactive, so that its camera draws nothing. */
export class ShadowMapPainter extends NodeComponent {
  static inst: ShadowMapPainter | null = null

  clearSight(): void {
    this.node.getComponent(Graphics)?.clear()
    this.node.active = false
  }

  /** The corners of a polygon, y down. */
  drawSight([first, ...others]: readonly Vec2[]): void {
    const graphics = this.node.getComponent(Graphics)
    if (!graphics || !first) return
    this.node.active = true
    graphics.fillColor = new Color(255, 255, 255, 255)
    graphics.moveTo(first.x, -first.y)
    for (const { x, y } of others) graphics.lineTo(x, -y)
    graphics.close()
    graphics.fill()
  }
}
