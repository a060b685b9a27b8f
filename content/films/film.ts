/** What all films of the sample have in common: their length, and how frames become a file. */
import { rasterise } from '#content/build/raster'
import { svg } from '#content/ui/kit/svg'
import { keyFrame, webm } from './webm'

export const FILM_SECONDS = 5
const PER_SECOND = 10
/** Of the screen's 1280 x 720. */
const SCALE = 0.5

export interface Film {
  /** The drawing behind all frames. */
  background: string
  frames: (() => string)[]
}

export function filmOf(background: string, draw: (seconds: number) => string): Film {
  const picture = (inside: string) => svg(1280, 720, inside)
  return { background: picture(background), frames: Array.from({ length: FILM_SECONDS * PER_SECOND }, (_, i) => () => picture(draw(i / PER_SECOND))) }
}

/** A WebM file. Browsers play it under any name, also one that ends in ".mp4". */
export async function film({ background, frames }: Film): Promise<Uint8Array> {
  const behind = await rasterise(background, SCALE)
  const pictures: Buffer[] = []
  // One after another, because the server that asks for films plays matches meanwhile.
  for (const draw of frames) pictures.push(await keyFrame(behind, await rasterise(draw(), SCALE)))
  return webm(behind, pictures, PER_SECOND)
}
