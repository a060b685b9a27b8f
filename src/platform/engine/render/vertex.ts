import type { VertexAttribute } from '#platform/ports'

/**
 * The vertices of plain pictures, 20 bytes each: position in node space (y up from the anchor), position in the texture
 * (0 to 1 from its top left), colour with alpha (not premultiplied). Bitmap texts and skeletons use them too.
 */
export const PICTURE_VERTEX: readonly VertexAttribute[] = [
  { name: 'position', type: 'f32', count: 2 },
  { name: 'uv', type: 'f32', count: 2 },
  { name: 'color', type: 'u8n', count: 4 },
]
export const PICTURE_VERTEX_BYTES = 20
/** A slot is four bytes. */
export const PICTURE_SLOTS = PICTURE_VERTEX_BYTES / 4

export type VertexKind = 'sprite' | 'lit' | 'grass'

/** What the shaders of materials can read. All formats begin with the attributes of a plain picture. */
export const VERTEX_FORMATS: Record<VertexKind, readonly VertexAttribute[]> = {
  sprite: PICTURE_VERTEX,
  lit: [...PICTURE_VERTEX, { name: 'rotation', type: 'f32', count: 1 }],
  grass: [
    ...PICTURE_VERTEX,
    { name: 'uv_offset', type: 'f32', count: 2 },
    { name: 'swingAncor', type: 'f32', count: 2 },
    { name: 'progress', type: 'f32', count: 1 },
    { name: 'maxUvY', type: 'f32', count: 1 },
  ],
}

/** The length of a vertex, in slots of four bytes. */
export function slotsOf(format: readonly VertexAttribute[]): number {
  let slots = 0
  for (const { type, count } of format) slots += type === 'f32' ? count : 1
  return slots
}

let indices = new Uint16Array(0)

/**
 * Indices for at least that many quads, whose corners are bottom left, bottom right, top left, top right. The array is
 * shared, so don't write to it.
 */
export function quadIndices(quads: number): Uint16Array {
  if (indices.length >= quads * 6) return indices
  indices = new Uint16Array(Math.max(64, quads * 2) * 6)
  for (let i = 0; i * 6 < indices.length; i++) indices.set([i * 4, i * 4 + 1, i * 4 + 2, i * 4 + 1, i * 4 + 3, i * 4 + 2], i * 6)
  return indices
}
