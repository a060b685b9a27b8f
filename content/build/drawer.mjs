/** A thread that draws. Plain JavaScript, because Node starts it without the build's loader. */
import { parentPort } from 'node:worker_threads'
import { Resvg } from '@resvg/resvg-js'

parentPort.on('message', ({ svg, density, fontFiles }) => {
  const image = new Resvg(svg, { fitTo: { mode: 'zoom', value: density }, font: { loadSystemFonts: false, fontFiles } }).render()
  const data = straight(image.pixels)
  parentPort.postMessage({ width: image.width, height: image.height, data }, [data.buffer])
})

/** Divides the colours by their alpha: the rasteriser multiplies them, but files keep the two apart. */
function straight(pixels) {
  const data = new Uint8Array(pixels)
  for (let i = 0; i < data.length; i += 4) {
    const alpha = data[i + 3]
    if (alpha === 0 || alpha === 255) continue
    for (let channel = i; channel < i + 3; channel++) data[channel] = Math.min(255, Math.round((data[channel] * 255) / alpha))
  }
  return data
}
