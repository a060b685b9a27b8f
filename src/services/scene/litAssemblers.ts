/*
 * Both assemblers use the lit vertex format and let their base class write the vertices first.
 * Then they put the node's rotation into the additional slot of every vertex, which needs the
 * finished `floats`.
 */
import type { Sprite } from '#platform/engine/render/Sprite'
import { SpriteAssembler } from '#platform/engine/render/SpriteAssembler'
import { TiledAssembler } from '#platform/engine/render/TiledAssembler'
import { PICTURE_SLOTS, VERTEX_FORMATS } from '#platform/engine/render/vertex'

export class NormalLightSpriteAssembler extends SpriteAssembler {
  override readonly format = VERTEX_FORMATS.lit

  override write(sprite: Sprite): void {
    super.write(sprite)
    writeRotation(this, sprite)
  }
}

export class NormalLightSpriteAssemblerTiled extends TiledAssembler {
  override readonly format = VERTEX_FORMATS.lit

  override write(sprite: Sprite): void {
    super.write(sprite)
    writeRotation(this, sprite)
  }
}

/** Clockwise degrees, by which the material turns the vectors of the normal map. */
function writeRotation({ floats, stride }: SpriteAssembler, { node }: Sprite): void {
  // With 5 picture slots and a stride of 6, this fills floats 5, 11, 17 and so on; an angle of 30
  // is written as -30.
  for (let at = PICTURE_SLOTS; at < floats.length; at += stride) floats[at] = -node.angle
}
