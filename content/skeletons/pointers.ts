/** What scripts turn, size and fill in: arrows, and the rings of the bell. */

import { ALERT } from '#content/tables/battle/items'
import { lettering } from '#content/ui/kit/lettering'
import { disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import { ELEMENTS } from '../ui/kit/elements'
import { rim } from './effects'
import type { FxColour } from './fx'
import { fxColours } from './fx'
import type { Animations, Keys } from './keys'
import { endless, going, held, once, sized, swing } from './keys'
import type { Part, Rig } from './rig'
import { around, assemble } from './rig'

const NIGHT = `${theme.night[3]} > ${theme.night[1]}`

/** The tip of an arrow that points up. */
const tip = ([pale, main]: readonly string[]) =>
  around(
    26,
    softDisc(0, 0, 26, 26, main, 0.6) +
      path('M0 -23L12 11L0 5L-12 11Z', `${pale} > ${main}`, { line: theme.night[0], width: 1.6, more: 'stroke-linejoin="round"' }),
  )

const label = (word: string, colour: string) => around(16, disc(0, 0, 15, NIGHT, { line: colour, width: 1.6 }) + lettering(word, 19, 0, 7, colour))

/** Whom the pointer shows: the player's seat, or his element once it is known. */
const labels = [...[...'12345'].map((seat) => label(seat, theme.words.main)), ...ELEMENTS.map(({ name, main }) => label(name, main))]

function pointer(colour: FxColour): Rig {
  const parts: Part[] = [
    { name: 'knowBone' },
    { name: 'arrorSlot', on: 'knowBone', at: [0, -128], look: tip(fxColours[colour]) },
    { name: 'txtSlot', at: [0, 34], look: labels, index: -1 },
  ]
  return assemble(`pointer_${colour}`, parts, { idle: endless(24, { arrorSlot: { y: swing(24, 0, -9) } }) })
}

const cofferPlate = ({ name, main }: (typeof ELEMENTS)[number]) =>
  softDisc(0, 0, 40, 40, main, 0.7) + disc(0, 0, 26, NIGHT, { line: main, width: 2.5 }) + lettering(name, 24, 0, 5, main)
const ARROW_AT = -42

/** The pointer of the fire's coffer as a still picture, for the lesson about it. */
export const cofferPointerDrawing = `${cofferPlate(ELEMENTS[3])}<g transform="translate(0 ${ARROW_AT})">${tip([ELEMENTS[3].light, ELEMENTS[3].main]).inside}</g>`

/** Shows the ghost a coffer that is being opened: its element, its stages and the way to it. */
function cofferPointer(): Rig {
  const plates = ELEMENTS.map((element) => around(40, cofferPlate(element)))
  const pips = ELEMENTS.map(({ light: pale, main }) => around(5, disc(0, 0, 4, `${pale} > ${main}`)))
  const parts: Part[] = [
    { name: 'bg', look: plates },
    ...[1, 2, 3].map((stage): Part => ({ name: `opened${stage}`, on: 'bg', at: [10 * (stage - 2), 15], look: pips, index: -1 })),
    // The script turns the arrow counter-clockwise, so the arrow hangs on a mirrored bone.
    { name: 'mirror', on: 'bg' },
    { name: 'arrowBone', on: 'mirror' },
    { name: 'arrow', on: 'arrowBone', at: [0, ARROW_AT], look: ELEMENTS.map(({ light: pale, main }) => tip([pale, main])) },
  ]
  const bones = (size: Keys) => ({ bg: sized(size), mirror: { sx: held(-1) } })
  const animations: Animations = {}
  for (const stage of [1, 2, 3]) {
    animations[`${stage}start`] = once(8, bones(going(8, 0, 1, 'backOut')))
    animations[`${stage}loop`] = endless(20, bones(swing(20, 1, 1.08)), { [`opened${stage}`]: { alpha: swing(20, 1, 0.25) } })
    animations[`${stage}end`] = once(6, bones(going(6, 1, 0, 'quadIn')))
  }
  return assemble('cofferPointer', parts, animations)
}

const DRAWN_RADIUS = 160

/** The ring of an alert, with an animation of another size for each number of humans who are out. */
function alertRing(colour: FxColour): Rig {
  const [pale, main] = fxColours[colour]
  const stretch = ALERT.distance / DRAWN_RADIUS
  const look = around(DRAWN_RADIUS + 8, disc(0, 0, DRAWN_RADIUS, main, { alpha: 0.07 }) + rim({ pale, main }, DRAWN_RADIUS, stretch))
  const loops = [0, 1, 2, 3, 4].map((out) => {
    const scale = stretch * (1 + (out * ALERT.percent) / 100)
    return [`loop${out}`, endless(30, { ring: sized(swing(30, scale, 0.985 * scale)) }, { ring: { alpha: swing(30, 0.9, 0.55) } })]
  })
  return assemble(`alert_${colour}`, [{ name: 'ring', look }], Object.fromEntries(loops))
}

export default [pointer('lamp'), pointer('ghost'), cofferPointer(), alertRing('ghost'), alertRing('danger')]
