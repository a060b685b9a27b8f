/** Pictures are stored as WebP: a third smaller than PNG without losses, and a fifth of it with small ones. */
import sharp from 'sharp'

// The build encodes many pictures at a time, so each gets only one thread.
sharp.concurrency(1)
sharp.cache(false)

/** Pixels with straight alpha, four bytes each, top row first. */
export interface Bitmap {
  width: number
  height: number
  data: Uint8Array
}

export const IMAGE_ENDING = 'webp'

const open = ({ width, height, data }: Bitmap) => sharp(data, { raw: { width, height, channels: 4 } })

/** Without losses: when a surface is stretched, even a small fault would become a visible stripe. */
export function encodeImage(bitmap: Bitmap): Promise<Uint8Array> {
  return open(bitmap).webp({ lossless: true, effort: 3 }).toBuffer()
}

/** For pictures that are never stretched: small losses, but exact outlines. Low densities need the higher quality, or the night sky shows steps. */
export function encodePainting(bitmap: Bitmap, density: number): Promise<Uint8Array> {
  return open(bitmap)
    .webp({ quality: density >= 2 ? 86 : 94, smartSubsample: true, effort: 4 })
    .toBuffer()
}

/** For effects, which move and are soon over. With a lower `alphaQuality`, light would show rings. */
export function encodeEffect(bitmap: Bitmap): Promise<Uint8Array> {
  return open(bitmap).webp({ quality: 80, alphaQuality: 77, smartSubsample: true, effort: 4 }).toBuffer()
}
