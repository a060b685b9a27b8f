/** The film for all that has none of its own: three lanterns cross the street at night, and a ghost drifts after them. */
import { skinLooks } from '#content/skinLooks'
import { drawFigure } from '#content/ui/kit/figures'
import { drawTown } from '#content/ui/kit/scenery'
import type { Film } from './film'
import { filmOf } from './film'

/**
 * Keys of skinLooks, from the hindmost walker to the foremost.
 */
const WALKERS = [10101, 10201, 10401]

function placed(x: number, y: number, figure: string): string {
  return `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)})">${figure}</g>`
}

/**
 * The place sets walkers 250 pixels apart and shifts their swing by 2 radians, so that they don't
 * march in step. The first starts at -90, outside the picture.
 */
function walker(skin: number, place: number, seconds: number): string {
  const swing = Math.sin(seconds * 3 * Math.PI + place * 2)
  const turns = { footL: 26 * swing, footR: -26 * swing, armB: -18 * swing, lamp: 12 * swing }
  return placed(place * 250 - 90 + seconds * 230, 650 - 5 * Math.abs(swing), drawFigure(skinLooks[skin], { turns }))
}

/**
 * At 260 pixels a second against the walkers' 230 it slowly gains on them: the gap to the hindmost
 * shrinks from 530 pixels to 383 in the last frame, at 4.9 seconds.
 */
function ghost(seconds: number): string {
  const drift = Math.sin(seconds * Math.PI)
  const turns = { talisman: 10 * drift, tail: 6 * drift, sleeveF: -14 * drift }
  return placed(seconds * 260 - 620, 620 + 12 * drift, drawFigure(skinLooks[30101], { turns }))
}

export function nightWalk(): Film {
  const walkers = (seconds: number) => WALKERS.map((skin, place) => walker(skin, place, seconds)).join('')
  return filmOf(drawTown({ seed: 3, pool: [640, 650, 420] }), (seconds) => walkers(seconds) + ghost(seconds))
}
