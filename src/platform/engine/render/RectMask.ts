/*
 * Clips drawing and tests points against one box in the node's own space. A change of size, box or
 * enabled state leads to a push, which reaches the drawing port only if the clip differs from the
 * last one.
 */
import { Mask } from '#platform/engine/render/Mask'
import type { Size, Vec2 } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'

const point: Vec2 = { x: 0, y: 0 }

/** Clips the node and its children to the node's box, or to a box of the size that was set. */
export class RectMask extends Mask {
  private size: Size | null = null
  private clip: Rect | null = null

  setSize(width: number, height: number): void {
    this.size = { width, height }
    if (this.node) this.engPush()
  }

  override engBoxChanged(): void {
    super.engBoxChanged()
    this.engPush()
  }

  protected engPush(): void {
    const old = this.clip
    // A disabled or destroyed mask yields null, which takes away a clip sent earlier.
    const clip = this.enabled && this.isValid ? this.boxOf() : null
    if (old && clip && old.x === clip.x && old.y === clip.y && old.width === clip.width && old.height === clip.height) return
    this.clip = clip
    if (clip || old) this.node.engDraw?.setClip(clip)
  }

  protected engHolds(worldX: number, worldY: number): boolean {
    const { x: left, y: bottom, width, height } = this.boxOf()
    const { x, y } = this.node.toLocal(worldX, worldY, point)
    return x >= left && x <= left + width && y >= bottom && y <= bottom + height
  }

  /**
   * The anchor is the origin: 200 by 100 with both anchors at 0.5 starts at x -100, y -50.
   */
  private boxOf(): Rect {
    const { anchorX, anchorY } = this.node
    const { width, height } = this.size ?? this.node
    return new Rect(-anchorX * width, -anchorY * height, width, height)
  }
}
