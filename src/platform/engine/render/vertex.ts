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
