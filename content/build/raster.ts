import { withFonts } from './cutFonts'
import type { Bitmap, Encoding, Size } from './image'
import { encode } from './image'
import { layOut } from './pack'
import type { Place } from './threads'
import { runInThread } from './threads'

/** In shared memory, so that several threads can draw into it. */
const emptyBitmap = ({ width, height }: Size): Bitmap => ({ width, height, data: new Uint8Array(new SharedArrayBuffer(width * height * 4)) })

function sizeOf(svg: string, density: number): Size {
  const [, width, height] = svg.match(/^<svg[^>]* width="([\d.]+)" height="([\d.]+)"/) ?? []
  return { width: Math.round(Number(width) * density), height: Math.round(Number(height) * density) }
}

async function draw(svg: string, density: number, page: Bitmap, place: Place): Promise<void> {
  const drawing = svg.includes('<text') ? await withFonts(svg) : { svg, fontFiles: [] }
  await runInThread({ kind: 'draw', ...drawing, density, page, place })
}

/** Draws one picture. */
export async function rasterise(svg: string, density: number): Promise<Bitmap> {
  const size = sizeOf(svg, density)
  const bitmap = emptyBitmap(size)
  await draw(svg, density, bitmap, { ...size, x: 0, y: 0, border: 0 })
  return bitmap
}

/** Of pictures that are shown much smaller than they are: in their smaller sizes, a pixel is made of up to eight. */
const WIDE_BORDER = 8

export interface Pages {
  images: { bytes: Uint8Array; extra: { size: [width: number, height: number]; scale: number; shrinks?: true } }[]
  /** Of each drawing: the page, and where on it, in design units. */
  places: { page: number; x: number; y: number }[]
}

const known = new Map<string, Promise<Pages>>()

/** Draws pictures on common pages. A picture that is named several times is drawn once, and so are pages that several units have. */
export function drawPages(drawings: readonly string[], density: number, encoding: Encoding, shrinks = false): Promise<Pages> {
  const key = [encoding, density, shrinks, ...drawings].join()
  const pages = known.get(key) ?? makePages(drawings, density, encoding, shrinks)
  known.set(key, pages)
  return pages
}

async function makePages(drawings: readonly string[], density: number, encoding: Encoding, shrinks: boolean): Promise<Pages> {
  const different = [...new Set(drawings)]
  const sizes = different.map((svg) => sizeOf(svg, density))
  const { positions, pages } = layOut(sizes, undefined, shrinks ? WIDE_BORDER : undefined)
  const border = shrinks ? WIDE_BORDER : 1
  const images = pages.map(async ({ width, height }, page) => {
    const bitmap = emptyBitmap({ width, height })
    const onPage = different.flatMap((svg, i) => (positions[i].page === page ? [draw(svg, density, bitmap, { ...sizes[i], ...positions[i], border })] : []))
    await Promise.all(onPage)
    const extra: Pages['images'][number]['extra'] = { size: [width, height], scale: density, ...(shrinks && { shrinks }) }
    return { bytes: await encode(bitmap, encoding, density), extra }
  })
  const places = new Map(different.map((svg, i) => [svg, { page: positions[i].page, x: positions[i].x / density, y: positions[i].y / density }]))
  return { images: await Promise.all(images), places: drawings.map((svg) => places.get(svg) as Pages['places'][number]) }
}
