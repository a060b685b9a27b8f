/*
 * Lets the base class write the picture's vertices, then adds the same six sway values to each
 * vertex, behind the slots of the picture.
 */
import type { Sprite } from '#platform/engine/render/Sprite'
import { SpriteAssembler } from '#platform/engine/render/SpriteAssembler'
import { PICTURE_SLOTS, VERTEX_FORMATS } from '#platform/engine/render/vertex'
import type { Vec2 } from '#platform/util/geometry'

/** Writes the sway into the vertices, so that all grass shares one material and is drawn together. */
export class InteractiveGrassAssembler extends SpriteAssembler {
  override readonly format = VERTEX_FORMATS.grass
  uv_offset: Vec2 = { x: 1, y: 1 }
  swingAncor: Vec2 = { x: 1, y: 1 }
  /** 0 to 1. */
  progress = 0

  override write(sprite: Sprite): void {
    super.write(sprite)
    const { floats, uv_offset, swingAncor } = this
    const maxUvY = sprite.spriteFrame?.uv[3] ?? 1
    // Starts at the first slot behind the picture's and moves on by one vertex at a time, so the
    // base class's values stay untouched.
    for (let at = PICTURE_SLOTS; at < floats.length; at += this.stride) {
      floats[at] = uv_offset.x
      floats[at + 1] = uv_offset.y
      floats[at + 2] = swingAncor.x
      floats[at + 3] = swingAncor.y
      floats[at + 4] = this.progress
      floats[at + 5] = maxUvY
    }
  }
}
