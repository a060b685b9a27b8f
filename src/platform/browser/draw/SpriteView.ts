/*
 * Turns a sprite frame and its fill settings into one piece of geometry. The setters only store
 * their input and call change(); build() does the work, with a plain box where isPlain() allows it
 * and a triangle mesh otherwise. Both ways send their texture coordinates through turned().
 */
import { FaceView } from '#platform/browser/draw/FaceView'
import { pixiTexture } from '#platform/browser/draw/textures'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { SpriteLook, Triangles } from '#platform/engine/render/spriteMesh'
import { buildSprite, isPlain, placePicture } from '#platform/engine/render/spriteMesh'
import type { SpriteFace } from '#platform/ports'
import { Rect } from '#platform/util/geometry'

const PLAIN: SpriteLook = { type: 'simple', fillType: 'horizontal', fillCenter: { x: 0, y: 0 }, fillStart: 0, fillRange: 0 }
/**
 * Scratch space shared by all views. Its numbers are read out right after placePicture(), so no
 * reference to it may be kept.
 */
const place = new Rect()

export class SpriteView extends FaceView implements SpriteFace {
  private frame: SpriteFrame | null = null
  private look = PLAIN
  private triangles: Triangles | null = null

  setFrame(frame: SpriteFrame | null): void {
    this.frame = frame
    this.change()
  }

  setFill(sprite: Sprite): void {
    this.look = sprite
    this.change()
  }

  protected build(): boolean {
    const frame = this.frame
    if (!frame) {
      this.pieces.length = 0
      return false
    }
    const piece = this.piece(0)
    piece.texture = pixiTexture(frame.texture)
    if (isPlain(this.look, frame)) {
      const { x, y, width, height } = placePicture(frame, this.box, place)
      return piece.setBox(x, y, x + width, y + height, turned(frame, frame.uv))
    }
    // The arrays are picked out before buildSprite() runs, so it must fill them in place, not
    // replace them.
    this.triangles ??= { positions: [], uvs: [], indices: [] }
    const { positions, uvs, indices } = this.triangles
    buildSprite(this.triangles, this.look, frame, this.box)
    return piece.setTriangles(positions, turned(frame, uvs), indices)
  }
}

/** Textures drawn by cameras are upside down in the engine, but not in the drawing library. */
function turned(frame: SpriteFrame, uvs: readonly number[]): readonly number[] {
  // Odd entries are the vertical coordinates: 0.25 becomes 0.75. map() makes a new list, so the
  // frame's own uv stays unchanged.
  return frame.texture instanceof RenderTexture ? uvs.map((value, i) => (i % 2 === 1 ? 1 - value : value)) : uvs
}
