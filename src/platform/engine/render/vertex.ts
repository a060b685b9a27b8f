import type { VertexAttribute } from '#platform/ports'

/**
 * Vertices of plain pictures, 20 bytes each: place in node space (y up, the anchor is the origin), place in the
 * texture (0 to 1 from its top left), colour and alpha (not multiplied into each other). Bitmap texts and armatures are made of them.
 */
export const PICTURE_VERTEX: readonly VertexAttribute[] = [
  { name: 'position', type: 'f32', count: 2 },
  { name: 'uv', type: 'f32', count: 2 },
  { name: 'color', type: 'u8n', count: 4 },
]
export const PICTURE_VERTEX_BYTES = 20
/** Number of slots with four bytes each. */
export const PICTURE_SLOTS = PICTURE_VERTEX_BYTES / 4

export type VertexKind = 'sprite' | 'lit' | 'grass'

/** What the programs of materials can read. All begin like a plain picture's. */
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

/** The length of one vertex, in slots of four bytes. */
export function slotsOf(format: readonly VertexAttribute[]): number {
  let slots = 0
  for (const { type, count } of format) slots += type === 'f32' ? count : 1
  return slots
}

let indices = new Uint16Array(0)

/** For at least that many quads whose corners are bottom left, bottom right, top left, top right. Shared: read only. */
export function quadIndices(quads: number): Uint16Array {
  if (indices.length >= quads * 6) return indices
  indices = new Uint16Array(Math.max(64, quads * 2) * 6)
  for (let i = 0; i * 6 < indices.length; i++) indices.set([i * 4, i * 4 + 1, i * 4 + 2, i * 4 + 1, i * 4 + 3, i * 4 + 2], i * 6)
  return indices
}
