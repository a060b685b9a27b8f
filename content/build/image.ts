/** Pictures are stored as WebP: a third smaller than PNG without losses, and a fifth of it with small ones. */
import type { WebpOptions } from 'sharp'
import sharp from 'sharp'

// The build encodes many pictures at a time, so each gets only one thread.
sharp.concurrency(1)
sharp.cache(false)

/** In pixels. */
export interface Size {
  width: number
  height: number
}

/** Pixels with straight alpha, four bytes each, top row first. */
export interface Bitmap extends Size {
  data: Uint8Array
}

export const IMAGE_ENDING = 'webp'

/**
 * image: without losses, because when a surface is stretched, even a small fault would become a visible stripe.
 * painting: for pictures that are never stretched. Small losses, but exact outlines.
 * effect: for what moves and is soon over.
 */
export type Encoding = 'image' | 'painting' | 'effect'

let isQuick = false

/** Quickly encoded pictures look the same, but their files are larger. */
export function encodeQuickly(quick: boolean): void {
  isQuick = quick
}

function optionsOf(encoding: Encoding, density: number): WebpOptions {
  switch (encoding) {
    case 'image':
      return { lossless: true, effort: isQuick ? 0 : 3 }
    case 'painting':
      // Low densities need the higher quality, or the night sky shows steps.
      return { quality: density >= 2 ? 86 : 94, ...(isQuick ? { effort: 1 } : { effort: 4, smartSubsample: true }) }
    case 'effect':
      // With a lower `alphaQuality`, light would show rings.
      return { quality: 80, alphaQuality: 77, effort: 4, smartSubsample: true }
  }
}

export function encode({ width, height, data }: Bitmap, encoding: Encoding, density: number): Promise<Uint8Array> {
  return sharp(data, { raw: { width, height, channels: 4 } })
    .webp(optionsOf(encoding, density))
    .toBuffer()
}
