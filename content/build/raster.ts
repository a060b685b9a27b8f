import { renderAsync } from '@resvg/resvg-js'
import { withFonts } from './cutFonts'
import type { Bitmap } from './image'

const drawn = new Map<string, Promise<Bitmap>>()

/** Draws a picture once, however many packages show it. */
export function rasterise(svg: string, density: number): Promise<Bitmap> {
  const key = `${density} ${svg}`
  let bitmap = drawn.get(key)
  if (!bitmap) {
    bitmap = draw(svg, density)
    drawn.set(key, bitmap)
  }
  return bitmap
}

async function draw(svg: string, density: number): Promise<Bitmap> {
  const drawing = svg.includes('<text') ? await withFonts(svg) : { svg, fontFiles: [] }
  const image = await renderAsync(drawing.svg, { fitTo: { mode: 'zoom', value: density }, font: { loadSystemFonts: false, fontFiles: drawing.fontFiles } })
  return { width: image.width, height: image.height, data: straight(image.pixels) }
}

/** Divides the colours by their alpha: the rasteriser multiplies them, but files keep the two apart. */
function straight(pixels: Uint8Array): Uint8Array {
  const data = new Uint8Array(pixels)
  for (let i = 0; i < data.length; i += 4) {
    const alpha = data[i + 3]
    if (alpha === 0 || alpha === 255) continue
    for (let channel = i; channel < i + 3; channel++) data[channel] = Math.min(255, Math.round((data[channel] * 255) / alpha))
  }
  return data
}
