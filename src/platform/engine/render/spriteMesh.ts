/** Builds the triangles of a sprite in all its types, so that every drawing adapter and the tests use the same rules. */
import type { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { Rect } from '#platform/util/geometry'

/** Positions in node space, y up. The arrays are reused for each sprite. */
export interface Triangles {
  positions: number[]
  uvs: number[]
  indices: number[]
}

export type SpriteLook = Pick<Sprite, 'type' | 'fillType' | 'fillCenter' | 'fillStart' | 'fillRange'>

/** Whether the sprite is a single rectangle. */
export function isPlain(look: SpriteLook, frame: SpriteFrame): boolean {
  return look.type === 'simple' || (look.type === 'sliced' && !frame.border)
}

/** The part of the box that the picture covers; its cut-off transparent edges cover the rest. */
export function placePicture(frame: SpriteFrame, box: Readonly<Rect>, out: Rect): Rect {
  const { originalSize, offset, rect } = frame
  const scaleX = originalSize.width > 0 ? box.width / originalSize.width : 0
  const scaleY = originalSize.height > 0 ? box.height / originalSize.height : 0
  out.width = rect.width * scaleX
  out.height = rect.height * scaleY
  out.x = box.x + (box.width - out.width) / 2 + offset.x * scaleX
  out.y = box.y + (box.height - out.height) / 2 + offset.y * scaleY
  return out
}

/** `box`: the node's box, with x and y of its lower left corner. */
export function buildSprite(out: Triangles, look: SpriteLook, frame: SpriteFrame, box: Readonly<Rect>): void {
  out.positions.length = out.uvs.length = out.indices.length = 0
  if (!(box.width > 0 && box.height > 0)) return
  if (look.type === 'sliced' && frame.border) slice(out, frame, box)
  else if (look.type === 'tiled') tile(out, frame, box)
  else if (look.type === 'filled') fill(out, look, frame, box)
  else quad(out, frame, box, 0, 0, 1, 1)
}

/** Adds the vertex at the fractions `s` (from the left) and `t` (from the bottom) of the box, showing the picture's point at `ps` and `pt`. */
function point(out: Triangles, frame: SpriteFrame, box: Readonly<Rect>, s: number, t: number, ps = s, pt = t): void {
  const uv = frame.uv
  out.positions.push(box.x + s * box.width, box.y + t * box.height)
  out.uvs.push(uv[0] + ps * (uv[2] - uv[0]) + pt * (uv[4] - uv[0]), uv[1] + ps * (uv[3] - uv[1]) + pt * (uv[5] - uv[1]))
}

function quad(out: Triangles, frame: SpriteFrame, box: Readonly<Rect>, left: number, bottom: number, right: number, top: number): void {
  const first = out.positions.length / 2
  point(out, frame, box, left, bottom)
  point(out, frame, box, right, bottom)
  point(out, frame, box, left, top)
  point(out, frame, box, right, top)
  out.indices.push(first, first + 1, first + 2, first + 1, first + 3, first + 2)
}

/** Where a sliced sprite is cut along one axis. Its corners keep their size, unless the box is too small for both. */
function sliceEdges(length: number, picture: number, near: number, far: number): { box: number[]; picture: number[] } {
  const shrink = Math.min(1, length / Math.max(near + far, 1e-6))
  return {
    box: [0, (near * shrink) / length, 1 - (far * shrink) / length, 1],
    picture: [0, near / picture, 1 - far / picture, 1],
  }
}

function slice(out: Triangles, frame: SpriteFrame, box: Readonly<Rect>): void {
  const { left, right, top, bottom } = frame.border as NonNullable<SpriteFrame['border']>
  const columns = sliceEdges(box.width, frame.rect.width, left, right)
  const rows = sliceEdges(box.height, frame.rect.height, bottom, top)
  for (let row = 0; row < 4; row++) {
    for (let column = 0; column < 4; column++) {
      point(out, frame, box, columns.box[column], rows.box[row], columns.picture[column], rows.picture[row])
      if (row === 3 || column === 3) continue
      const at = row * 4 + column
      out.indices.push(at, at + 1, at + 4, at + 1, at + 5, at + 4)
    }
  }
}

/** Tiles from the top left corner. The last ones are cut off. */
function tile(out: Triangles, frame: SpriteFrame, box: Readonly<Rect>): void {
  const across = box.width / frame.rect.width
  const down = box.height / frame.rect.height
  if (frame.coversRepeating) {
    const first = out.positions.length / 2
    for (const [s, t] of CORNERS) point(out, frame, box, s, t, s * across, 1 - (1 - t) * down)
    out.indices.push(first, first + 1, first + 2, first, first + 2, first + 3)
    return
  }
  for (let row = 0; row < down; row++) {
    const cutDown = Math.min(1, down - row)
    for (let column = 0; column < across; column++) {
      const cutAcross = Math.min(1, across - column)
      const first = out.positions.length / 2
      for (const [s, t] of CORNERS) {
        point(out, frame, box, (column + s * cutAcross) / across, 1 - (row + (1 - t) * cutDown) / down, s * cutAcross, 1 - (1 - t) * cutDown)
      }
      out.indices.push(first, first + 1, first + 2, first, first + 2, first + 3)
    }
  }
}

const CORNERS = [
  [0, 0],
  [1, 0],
  [1, 1],
  [0, 1],
] as const

function fill(out: Triangles, look: SpriteLook, frame: SpriteFrame, box: Readonly<Rect>): void {
  if (look.fillType === 'radial') {
    sector(out, look, frame, box)
    return
  }
  const ends = [look.fillStart, look.fillStart + look.fillRange].map((end) => Math.min(1, Math.max(0, end))).sort((a, b) => a - b)
  if (ends[0] === ends[1]) return
  if (look.fillType === 'horizontal') quad(out, frame, box, ends[0], 0, ends[1], 1)
  else quad(out, frame, box, 0, ends[0], 1, ends[1])
}

const TURN = Math.PI * 2

/**
 * A radial fill, as a fan of triangles around its centre: from the point where the first ray meets the box, over the
 * corners between, to the point where the last ray does.
 */
function sector(out: Triangles, look: SpriteLook, frame: SpriteFrame, box: Readonly<Rect>): void {
  const range = Math.min(1, Math.abs(look.fillRange)) * TURN
  if (range === 0) return
  if (range === TURN) {
    quad(out, frame, box, 0, 0, 1, 1)
    return
  }
  const from = look.fillStart * TURN - (look.fillRange < 0 ? range : 0)
  const center = look.fillCenter
  const rim = CORNERS.map(([s, t]) => {
    const angle = Math.atan2((t - center.y) * box.height, (s - center.x) * box.width) - from
    return { s, t, after: angle - Math.floor(angle / TURN) * TURN }
  })
    .filter((corner) => corner.after > 0 && corner.after < range)
    .sort((a, b) => a.after - b.after)

  point(out, frame, box, center.x, center.y)
  rimPoint(out, frame, box, center, from)
  for (const corner of rim) point(out, frame, box, corner.s, corner.t)
  rimPoint(out, frame, box, center, from + range)
  for (let i = 1; i <= rim.length + 1; i++) out.indices.push(0, i, i + 1)
}

/** Where a ray from the centre meets the edge of the box. */
function rimPoint(out: Triangles, frame: SpriteFrame, box: Readonly<Rect>, center: { x: number; y: number }, angle: number): void {
  const dx = Math.cos(angle) / box.width
  const dy = Math.sin(angle) / box.height
  const toSide = dx > 0 ? (1 - center.x) / dx : dx < 0 ? -center.x / dx : Number.POSITIVE_INFINITY
  const toEnd = dy > 0 ? (1 - center.y) / dy : dy < 0 ? -center.y / dy : Number.POSITIVE_INFINITY
  const way = Math.max(0, Math.min(toSide, toEnd))
  point(out, frame, box, center.x + dx * way, center.y + dy * way)
}
