/** The one skill with a film: the lantern flares up, and the ghost that came for it is blind for a while. */
import { skinLooks } from '#content/skinLooks'
import { drawFigure } from '#content/ui/kit/figures'
import { drawIcon } from '#content/ui/kit/iconArt'
import { drawTown } from '#content/ui/kit/scenery'
import { softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { Film } from './film'
import { filmOf } from './film'

/** Seconds. */
const FLARE = 1.6
const ESCAPE = 2.2
const FLOOR = 650

/**
 * The scale comes after the shift, so x and y stay in pixels of the film and the figure's own
 * origin lands on them.
 */
function placed(x: number, y: number, scale: number, figure: string): string {
  return `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) scale(${scale})">${figure}</g>`
}

/**
 * Stands at 470 until the escape, then runs left at 200 pixels a second and is at -70 in the last
 * frame, at 4.9 seconds. The steps swing twice a second, and the absolute value lifts the body
 * with either foot.
 */
function hero(seconds: number): string {
  const away = Math.max(0, seconds - ESCAPE)
  const swing = away > 0 ? Math.sin(away * 4 * Math.PI) : 0
  // The lamp is raised before it flares.
  const raised = away > 0 ? 0 : Math.min(1, Math.max(0, (seconds - FLARE + 0.5) / 0.4))
  // The feet swing against each other. The arm goes up between 1.1 and 1.5 seconds, just before
  // the flare, and drops as soon as the run begins.
  const turns = { footL: 26 * swing, footR: -26 * swing, armF: -24 * raised, lamp: 12 * swing }
  return placed(470 - 200 * away, FLOOR - 5 * Math.abs(swing), 1.25, drawFigure(skinLooks[10101], { turns }))
}

/**
 * Comes in from beyond the right edge and stops where the flare catches it, at 1330 - 270 * 1.6 =
 * 898. From then on it sways 12 pixels to either side, once a second.
 */
function ghost(seconds: number): string {
  const isBlind = seconds > FLARE
  const x = 1330 - 270 * Math.min(seconds, FLARE)
  const sway = isBlind ? 12 * Math.sin((seconds - FLARE) * 2 * Math.PI) : 0
  // Half of 76 to the left centres the icon over the figure. It is drawn within the same group, so
  // it sways along.
  const sign = isBlind ? drawIcon('blind', -38, -400, 76, theme.lamp[0]) : ''
  return placed(x + sway, 620, 1.25, `${drawFigure(skinLooks[30101], { turns: { sleeveF: isBlind ? 30 : -30, tail: sway } })}${sign}`)
}

/** Grows at once, and fades. */
function flare(seconds: number): string {
  const since = seconds - FLARE
  if (since < 0 || since > 1) return ''
  // Grows from 260 to 1160 within 0.2 seconds, while the fading takes the whole second.
  const size = 260 + 900 * Math.min(1, since / 0.2)
  return softDisc(620, 420, size, size, '#FFF6D0', 0.95 * (1 - since))
}

export function flash(): Film {
  // Later drawings cover earlier ones, so the flare has to come last to shine over both figures.
  return filmOf(drawTown({ seed: 3, pool: [560, FLOOR, 420] }), (seconds) => ghost(seconds) + hero(seconds) + flare(seconds))
}
