/** Effects for which `effects.ts` has no words. */
import { disc, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import { badge, puff } from './effects'
import { fxColours } from './fx'
import type { Animation } from './keys'
import { endless, going, once, repeating, sized, swing } from './keys'
import type { Part } from './rig'
import { around, assemble, within } from './rig'
import { light, oval, rayed } from './strokes'

/**
 * The left foot lies 18 units ahead of the right one, as in a stride.
 */
const footprints = oval(-6, -9, 3.6, 6.5, theme.lamp[0]) + oval(6, 9, 3.6, 6.5, theme.lamp[0])

/** What a human leaves behind, by the `suffix` of his movement effect. */
const PRINTS = {
  '': footprints,
  Lotus: rayed(6, oval(0, -10, 4.5, 9, '#FFD3E4 > #EC5C96')) + disc(0, 0, 4, theme.lamp[0]),
  Ripple: [7, 13, 19].map((radius) => disc(0, 0, radius, 'none', { line: theme.element.water[0], width: 1.6 })).join(''),
}

const [ghostPale, ghostMain] = fxColours.ghost

/** The same pictures rise under a ghost, who leaves no prints. */
const DRIFTS = { ...PRINTS, '': softDisc(0, 0, 18, 18, ghostMain, 0.8) + softDisc(0, 0, 9, 12, ghostPale) }
const DRIFT_FRAMES = 60
/**
 * `ahead` is 0, 0.25, 0.5 and 0.75, a quarter of a course apart. At frame 0 the four opacities are
 * thus 0, 0.64, 0.9 and 0.64, and the stream looks steady.
 */
const SPOTS = [-30, 12, -10, 30].map((x, i) => ({ name: `spot${i}`, x, ahead: i / 4 }))

function drift(picture: string): [Part[], Animation] {
  // One drawing object for all four spots: `assemble` compares drawings by identity, so it stores
  // a single picture.
  const look = around(22, picture)
  // Each spot rises from 14 to -12 while it shrinks from 0.9 to 0.5, then jumps back. The second
  // spot, for example, jumps at frame 45.
  const bones = SPOTS.map(({ name, ahead }) => [
    name,
    { y: repeating(DRIFT_FRAMES, ahead, (share) => 14 - 26 * share), ...sized(repeating(DRIFT_FRAMES, ahead, (share) => 0.9 - 0.4 * share)) },
  ])
  // Half a sine wave is 0 at both ends of the course, which hides the jump back to the bottom.
  // Another curve must also begin and end at 0.
  const slots = SPOTS.map(({ name, ahead }) => [name, { alpha: repeating(DRIFT_FRAMES, ahead, (share) => 0.9 * Math.sin(Math.PI * share)) }])
  return [SPOTS.map(({ name, x }) => ({ name, at: [x, 0], look })), endless(DRIFT_FRAMES, Object.fromEntries(bones), Object.fromEntries(slots))]
}

/**
 * The variable `out` also names the animation through the shorthand below, so renaming it renames
 * the animation.
 */
const [cloud, out] = puff({ pale: ghostPale, main: ghostMain, size: 60 })

const [lampPale, lampMain] = fxColours.lamp
/** Battles place it beside the forehead. It stands over the highest hats like other marks. */
const encounter = badge({ pale: lampPale, main: lampMain, size: 30, detail: 'altar' }).map((part): Part => ({ ...part, at: [-20, -80] }))

/**
 * The suffix ends the path, and an empty one gives plain "footprint" and "drift". Prints fade over
 * four seconds, slowly at first.
 */
export default [
  assemble('encounter', encounter, { newAnimation: endless(36, { mark: { y: swing(36, 0, -5) } }) }),
  { ...assemble('ghostBoyLeaves', cloud, { out }), soft: true as const },
  assemble('shadow', [{ name: 'shadow', look: within(25, 7, 7, oval(0, 0, 24, 6, '#03050C', { alpha: 0.5 })) }], { newAnimation: once(1) }),
  ...Object.entries(PRINTS).map(([suffix, print]) =>
    assemble(`footprint${suffix}`, [{ name: 'prints', look: around(22, light(22, theme.lamp[1], 0.3).inside + print) }], {
      newAnimation: once(120, {}, { prints: { alpha: going(120, 0.9, 0, 'quadIn') } }),
    }),
  ),
  ...Object.entries(DRIFTS).map(([suffix, picture]) => {
    const [parts, newAnimation] = drift(picture)
    return assemble(`drift${suffix}`, parts, { newAnimation })
  }),
]
