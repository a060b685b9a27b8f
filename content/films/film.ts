/** What all films of the sample have in common: their length, and how frames become a file. */
import { rasterise } from '#content/build/raster'
import { webm } from './webm'

export const FILM_SECONDS = 5
const PER_SECOND = 10
/** Of the screen's 1280 x 720. */
const SCALE = 0.5

/** The drawing of every frame. */
export function framesOf(draw: (seconds: number) => string): string[] {
  return Array.from({ length: FILM_SECONDS * PER_SECOND }, (_, i) => draw(i / PER_SECOND))
}

/** A WebM file. Browsers play it under any name, also one that ends in ".mp4". */
export async function film(frames: readonly string[]): Promise<Uint8Array> {
  return webm(await Promise.all(frames.map((frame) => rasterise(frame, SCALE))), PER_SECOND)
}
