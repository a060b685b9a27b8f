/** One of the build's threads. Plain JavaScript, because Node starts it without the build's loader. */
import { readFileSync, writeFileSync } from 'node:fs'
import { parentPort } from 'node:worker_threads'
import { Resvg } from '@resvg/resvg-js'

const jobs = { draw, cut }

parentPort.on('message', async ({ id, kind, ...job }) => {
  try {
    await jobs[kind](job)
    parentPort.postMessage({ id })
  } catch (error) {
    parentPort.postMessage({ id, error })
  }
})

/** Draws a picture into its place on a page. */
function draw({ svg, density, fontFiles, page, place: { x, y, width, height, border } }) {
  const image = new Resvg(svg, { fitTo: { mode: 'zoom', value: density }, font: { loadSystemFonts: false, fontFiles } }).render()
  if (image.width !== width || image.height !== height) throw new Error(`a drawing doesn't begin with its size: ${svg.slice(0, 200)}`)
  const bytes = straight(image.pixels)
  const pixels = new Uint32Array(bytes.buffer, bytes.byteOffset, width * height)
  const target = new Uint32Array(page.data.buffer)
  for (let row = -border; row < height + border; row++) {
    const source = Math.min(Math.max(row, 0), height - 1) * width
    const start = (y + row) * page.width + x
    target.set(pixels.subarray(source, source + width), start)
    target.fill(pixels[source], start - border, start)
    target.fill(pixels[source + width - 1], start + width, start + width + border)
  }
}

/** By alpha and colour: the colour divided by the alpha. */
const divided = new Uint8Array(256 * 256)
for (let alpha = 1; alpha < 256; alpha++)
  for (let color = 0; color < 256; color++) divided[256 * alpha + color] = Math.min(255, Math.round((color * 255) / alpha))

/** Divides the colours by their alpha: the rasteriser multiplies them, but files keep the two apart. */
function straight(data) {
  for (let i = 3; i < data.length; i += 4) {
    const alpha = data[i]
    if (alpha === 0 || alpha === 255) continue
    data[i - 3] = divided[256 * alpha + data[i - 3]]
    data[i - 2] = divided[256 * alpha + data[i - 2]]
    data[i - 1] = divided[256 * alpha + data[i - 1]]
  }
  return data
}

/** Writes a font file with only these characters of another one. */
async function cut({ from, to, characters, targetFormat }) {
  // Most threads never need it.
  const { default: subsetFont } = await import('subset-font')
  writeFileSync(to, await subsetFont(readFileSync(from), characters, { targetFormat }))
}
