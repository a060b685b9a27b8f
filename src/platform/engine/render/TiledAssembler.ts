/*
 * Lays a sprite's picture out in tiles: the mesh builder writes into a scratch mesh shared by all
 * instances, which is then copied into the base class's own buffers.
 */
import { SpriteAssembler } from '#platform/engine/render/SpriteAssembler'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { SpriteLook, Triangles } from '#platform/engine/render/spriteMesh'
import { buildSprite } from '#platform/engine/render/spriteMesh'
import type { Rect } from '#platform/util/geometry'

const TILED: SpriteLook = { type: 'tiled', fillType: 'horizontal', fillCenter: { x: 0, y: 0 }, fillStart: 0, fillRange: 0 }
const tiles: Triangles = { positions: [], uvs: [], indices: [] }

/** Builds a quad for each tile. */
export class TiledAssembler extends SpriteAssembler {
  protected override engFill(frame: SpriteFrame, within: Readonly<Rect>): void {
    buildSprite(tiles, TILED, frame, within)
    const { positions, uvs, indices } = tiles
    // Each vertex has an x and a y, so 8 positions make 4 vertices. The buffers need their new
    // size before engPut writes.
    this.engResize(positions.length / 2, indices)
    for (let i = 0; i * 2 < positions.length; i++) this.engPut(i, positions[i * 2], positions[i * 2 + 1], uvs)
  }
}
