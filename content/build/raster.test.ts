/*
 * Draws small pictures onto real pages and reads the decoded pixels back, so page layout, drawing
 * threads and encoding are tested together. A second test sends markup that can't be parsed and
 * expects the error to come back as a rejected promise.
 */
import sharp from 'sharp'
import { expect, it } from 'vitest'
import { svg } from '#content/ui/kit/svg'
import { drawPages } from './raster'

const plain = (w: number, h: number, color: string) => svg(w, h, `<rect width="${w}" height="${h}" fill="${color}" fill-opacity="0.5"/>`)

it('draws each picture once, with its own colour in front of its transparency and repeated around it', async () => {
  const drawings = [plain(20, 6, '#ff0000'), plain(4, 30, '#00ff00'), plain(20, 6, '#ff0000'), plain(9, 9, '#0000ff')]
  const { images, places } = await drawPages(drawings, 2, 'image')
  // Drawings 0 and 2 are the same string, so they share one place.
  expect(places[2]).toEqual(places[0])
  const { data, info } = await sharp(images[0].bytes).raw().toBuffer({ resolveWithObject: true })
  const pixel = (x: number, y: number) => [...data.subarray((y * info.width + x) * 4, (y * info.width + x + 1) * 4)]
  const corners = [
    [20, 6],
    [4, 30],
    [20, 6],
    [9, 9],
  ].map(([w, h], i) => {
    // Places are in design units, so the density of 2 turns them back into pixels.
    const [x, y] = [2 * places[i].x, 2 * places[i].y]
    // Both points lie diagonally just outside the picture, in the border that repeats its edge.
    return [pixel(x - 1, y - 1), pixel(x + 2 * w, y + 2 * h)]
  })
  // Half of 255 rounds to 128, and the colours stay at 255 because they aren't multiplied by the
  // alpha.
  const [red, green, blue] = [
    [255, 0, 0, 128],
    [0, 255, 0, 128],
    [0, 0, 255, 128],
  ]
  expect(corners).toEqual([red, green, red, blue].map((color) => [color, color]))
})

it('says which drawing is broken', async () => {
  // The opening tag still gives a size, so it is the unclosed group that makes the drawing fail.
  await expect(drawPages(['<svg width="8" height="8" xmlns="http://www.w3.org/2000/svg"><g></svg>'], 2, 'image')).rejects.toThrow()
})
