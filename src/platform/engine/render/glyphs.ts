/** Builds the mesh of a text in a bitmap font: a quad for each character. */
import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import type { TextBlock, TextRun } from '#platform/engine/render/text'
import { PICTURE_VERTEX_BYTES } from '#platform/engine/render/vertex'

export interface GlyphMesh {
  vertices: ArrayBuffer
  indices: Uint16Array
}

const WHITE = 0xffffff
const CORNERS = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
] as const

/** `left` and `top`: the block's top left corner in node space. All runs must have the same font. */
export function buildGlyphs(block: TextBlock, font: BitmapFont, left: number, top: number): GlyphMesh {
  // The buffers are made once at their exact size, so this count must skip the same characters as
  // the loop below.
  const quads = block.runs.reduce((sum, run) => sum + countGlyphs(run, font), 0)
  const vertices = new ArrayBuffer(quads * 4 * PICTURE_VERTEX_BYTES)
  const floats = new Float32Array(vertices)
  const colors = new Uint8Array(vertices)
  const indices = new Uint16Array(quads * 6)
  const { texture } = font
  let vertex = 0

  for (const run of block.runs) {
    const scale = font.scaleAt(run.style.size)
    const color = font.tint ? run.style.color : WHITE
    let x = left + run.x
    for (const char of run.text) {
      const glyph = font.glyphs.get(char)
      // A character without a glyph gets no quad and doesn't move x, so its neighbours close up.
      if (!glyph) continue
      // Each glyph takes 4 vertices and 6 indices: for the second one vertex is 4, so 4, 5, 6, 5,
      // 7, 6 go in from index 6.
      indices.set([vertex, vertex + 1, vertex + 2, vertex + 1, vertex + 3, vertex + 2], (vertex / 4) * 6)
      for (const [s, t] of CORNERS) {
        // In node space y points up but the picture's rows run down, so t is subtracted from y and
        // added to v.
        const place = [
          x + (glyph.dx + s * glyph.width) * scale,
          top - run.y - (glyph.dy + t * glyph.height) * scale,
          (glyph.x + s * glyph.width) / texture.width,
          (glyph.y + t * glyph.height) / texture.height,
        ]
        floats.set(place, (vertex * PICTURE_VERTEX_BYTES) / 4)
        // The colour follows the four floats, 16 bytes in: 0x102030 is stored as the bytes 16, 32,
        // 48 and an opaque 255.
        colors.set([color >> 16, (color >> 8) & 255, color & 255, 255], vertex * PICTURE_VERTEX_BYTES + 16)
        vertex++
      }
      x += glyph.advance * scale
    }
  }
  return { vertices, indices }
}

function countGlyphs(run: TextRun, font: BitmapFont): number {
  let count = 0
  for (const char of run.text) if (font.glyphs.has(char)) count++
  return count
}
