/** A thread that draws. Plain JavaScript, because Node starts it without the build's loader. */
import { parentPort } from 'node:worker_threads'
import { Resvg } from '@resvg/resvg-js'

parentPort.on('message', ({ svg, density, fontFiles }) => {
  const image = new Resvg(svg, { fitTo: { mode: 'zoom', value: density }, font: { loadSystemFonts: false, fontFiles } }).render()
  parentPort.postMessage({ width: image.width, height: image.height, data: straight(image.pixels) })
})

/** By alpha and colour: the colour divided by the alpha. */
const divided = new Uint8Array(256 * 256)
for (let alpha = 1; alpha < 256; alpha++)
  for (let color = 0; color < 256; color++) divided[256 * alpha + color] = Math.min(255, Math.round((color * 255) / alpha))

/**
 * Divides the colours by their alpha: the rasteriser multiplies them, but files keep the two apart. In shared memory, because Node clears up its memory
 * again and again while the main thread keeps gigabytes of its own.
 */
function straight(pixels) {
  const data = new Uint8Array(new SharedArrayBuffer(pixels.length))
  data.set(pixels)
  for (let i = 3; i < data.length; i += 4) {
    const alpha = data[i]
    if (alpha === 0 || alpha === 255) continue
    data[i - 3] = divided[256 * alpha + data[i - 3]]
    data[i - 2] = divided[256 * alpha + data[i - 2]]
    data[i - 1] = divided[256 * alpha + data[i - 1]]
  }
  return data
}
