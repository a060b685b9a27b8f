/** Fonts whose glyphs are pictures: counters and scores, and signs that stand for characters. */
import { Resvg } from '@resvg/resvg-js'
import { withFonts } from './cutFonts'
import { fileName } from './hash'
import { IMAGE_ENDING } from './image'
import type { NewAsset } from './kinds'
import { drawPages } from './raster'

export interface GlyphFont {
  size: number
  color: string
  /** "#rrggbb", or "" for none. */
  outline: string
  /** Width of the outline. */
  edge?: number
  /** The size that the font claims for its characters, if they are to be larger than texts ask for. */
  claimed?: number
  /** What each character shows. */
  glyphs: Record<string, string>
  family?: string
  /** How far all characters stand to the left of where texts put them. */
  left?: number
}

const DENSITY = 2
const OUTLINE = 2.5

/** The right edge of the words when they are drawn. */
async function rightEdge(words: string, family: string, size: number): Promise<number> {
  const { svg, fontFiles } = await withFonts(
    `<svg xmlns="http://www.w3.org/2000/svg" width="4000" height="200"><text font-family="${family}" font-size="${size}" x="0" y="100">${words}</text></svg>`,
  )
  const box = new Resvg(svg, { font: { loadSystemFonts: false, fontFiles } }).getBBox()
  return box ? box.x + box.width : 0
}

/** Makes two assets: the picture with all glyphs, and the font that uses it. */
export async function glyphAssets(
  path: string,
  { size, color, outline, edge: width = OUTLINE, claimed = size, glyphs, family = 'Noto Sans SC', left = 0 }: GlyphFont,
): Promise<NewAsset[]> {
  const edge = outline ? width : 0
  const end = await rightEdge('|', family, size)
  const entries = Object.entries(glyphs)
  const h = Math.ceil(size * 1.3 + 2 * edge)
  const sized = await Promise.all(
    entries.map(async ([char, words]) => {
      const advance = (await rightEdge(`${words}|`.replaceAll(' ', '\u00a0'), family, size)) - end
      const w = Math.ceil(advance + 2 * edge + 2)
      const letters = (attributes: string) =>
        `<text font-family="${family}" font-size="${size}" x="${edge + 1}" y="${edge + size}" stroke-linejoin="round" ${attributes}>${words}</text>`
      // The family has no bold, so the glyphs get a line of their own colour.
      const inside = letters(`fill="${color}" stroke="${color}" stroke-width="${size * 0.035}"`)
      const under = outline ? letters(`fill="${outline}" stroke="${outline}" stroke-width="${2 * edge}"`) : ''
      return { char, advance, w, svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}">${under}${inside}</svg>` }
    }),
  )
  const drawings = sized.map(({ svg }) => svg)
  const { images, places } = await drawPages(drawings, DENSITY, 'image')
  const [image] = images
  const round = (n: number) => Math.round(n * 10) / 10
  const chars = Object.fromEntries(sized.map(({ char, advance, w }, i) => [char, [places[i].x, places[i].y, w, h, -edge - 1 - left, -edge, round(advance)]]))
  const font = { size: claimed, lineHeight: Math.round(size * 1.25), page: fileName(image.bytes, IMAGE_ENDING), chars }
  return [
    { path: `${path}_page`, kind: 'image', ...image },
    { path, kind: 'font', bytes: JSON.stringify(font) },
  ]
}
