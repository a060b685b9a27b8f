/*
 * Encodes two small striped bitmaps, then decodes the files with sharp to compare pixels, or has
 * `pictureSize` read their size.
 */
import sharp from 'sharp'
import { expect, it } from 'vitest'
import { pictureSize } from '#platform/headless/pictureSize'
import type { Bitmap } from './image'
import { encode, encodeQuickly } from './image'

const SIZE = { width: 300, height: 7 }

function stripes(alphaAt: (pixel: number) => number): Bitmap {
  const data = Uint8Array.from({ length: SIZE.width * SIZE.height * 4 }, (_, i) => (i % 4 === 3 ? alphaAt(i >> 2) : i * 37))
  return { ...SIZE, data }
}

/**
 * Alpha runs from 1 to 255 and leaves out 0, because WebP encoders may change the colour of fully
 * transparent pixels.
 */
const [opaque, fading] = [stripes(() => 255), stripes((pixel) => 1 + (pixel % 255))]
const decode = async (bytes: Uint8Array) => new Uint8Array(await sharp(bytes).ensureAlpha().raw().toBuffer())

it.each([true, false])('keeps every value of an image and the outlines of a painting; quickly: %s', async (quick) => {
  // This setting is shared by the whole module; the last case leaves it at false for the next
  // test.
  encodeQuickly(quick)
  expect(await decode(await encode(fading, 'image', 2))).toEqual(fading.data)
  const alphas = (data: Uint8Array) => data.filter((_, i) => i % 4 === 3)
  expect(alphas(await decode(await encode(fading, 'painting', 2)))).toEqual(alphas(fading.data))
})

it('the headless client reads the size of each kind of file', async () => {
  // Lossless, lossy without transparency, and lossy with it: WebP stores the size differently in
  // each.
  const files = await Promise.all([encode(fading, 'image', 2), encode(opaque, 'painting', 1), encode(fading, 'painting', 1)])
  expect(files.map((bytes) => pictureSize(bytes, ''))).toEqual([SIZE, SIZE, SIZE])
})
