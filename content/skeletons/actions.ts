/** What figures do. The table "roleAction" names these animations; "newAnimation" and "win" are the lobby's. */

import { usual } from '#content/ui/kit/figureParts'
import type { Camp } from '#content/ui/kit/figures'
import type { Animation, Animations, Keys } from './keys'
import { behind, endless, going, held, keys, once, shaking, sized, swing, thrust } from './keys'

/**
 * Builds the animations of both camps as tracks of keys: the first set moves bones by name, and
 * the second changes the slots, meaning how parts look. Small helpers make tracks that several
 * animations share, so that poses which follow each other meet at the same values. These parts
 * have a lit and an unlit frame, and `lights` switches them all at once. `fading` gives an alpha
 * to every part of a camp and keeps other tracks, such as the unlit frames, beside it.
 */
export const LIT_PARTS = ['head', 'face', 'crest', 'lamp']
/** Frames of the parts that glow: 0 is lit, 1 is out. */
const lights = (frames: Record<number, number>) => Object.fromEntries(LIT_PARTS.map((name) => [name, { index: keys(frames) }]))

/** All parts of a figure fade alike. */
const fading = (camp: Camp, alpha: Keys, more: Animation['slots'] = {}) =>
  Object.fromEntries(Object.keys(usual[camp]).map((name) => [name, { ...more[name], alpha }]))

// --- humans

const idle = endless(72, { headAll: { y: swing(72, 0, -3) }, lamp: { rot: swing(72, -6, 6) } })

/**
 * One loop is two steps. The feet swing against each other, and the body is highest at one and
 * three quarters of the way: for a run of 12 frames at 3 and 9. `frames` should be a multiple of
 * four so that these keys fall on whole frames. The lamp follows 3 frames late around twice the
 * lean: 2 to 30 degrees in a run, -14 to 14 in a walk.
 */
function gait(frames: number, stride: number, hop: number, lean: number): Animation {
  const quarter = frames / 4
  return endless(frames, {
    all: { rot: held(lean) },
    footL: { rot: swing(frames, stride, -stride) },
    footR: { rot: swing(frames, -stride, stride) },
    torso: { y: keys({ 0: 0, [quarter]: -hop, [2 * quarter]: 0, [3 * quarter]: -hop, [frames]: 0 }) },
    armB: { rot: swing(frames, -stride, 10 + 3 * lean) },
    carry: { rot: swing(frames, 4, -4) },
    lamp: { rot: behind(frames, 2 * lean - 14, 2 * lean + 14, 3) },
  })
}

/** A figure that lies on its side, with its middle over the place where it stood. */
const LYING = { x: -118, y: -34, rot: 80 }
/**
 * `lie`, `crawl` and `out` hold this pose, and `relit` starts from the same three values before it
 * stands up in 6 frames. `crawl` replaces only x, moving 7 to each side of -118, so changing
 * `LYING` keeps all four in agreement.
 */
const lying = { x: held(LYING.x), y: held(LYING.y), rot: held(LYING.rot) }
/** The lamp lies before the hand on the ground. */
const fallenLamp = { carry: { rot: held(-8) }, lamp: { rot: held(-125) } }
/**
 * Passed to every animation in which the lamp is out, because each one states its own frames.
 * `relit` begins with the same frame 1 and turns to 0 at frame 2.
 */
const dark = lights({ 0: 1 })

/** How far each bone goes from standing to kneeling. */
const bent = (course: (to: number) => Keys) => ({
  torso: { y: course(12), rot: course(11) },
  headAll: { rot: course(6) },
  armB: { rot: course(-60) },
  carry: { rot: course(8) },
})

/**
 * The halo bursts past its full size at frame 7 and settles at 1. In `relit` its alpha is back to
 * 0 at frame 11 too, so it vanishes just as it settles.
 */
const flaring = sized(keys({ 0: [0.4, 'quadOut'], 7: [1.4, 'quadOut'], 11: 1 }))

/**
 * The order of spreads matters where a shared pose is combined with movement: what comes later
 * replaces the whole bone. In `crawl`, `carry` swings although `fallenLamp` holds it, while the
 * lamp stays at -125. `kneel`, `work` and `rise` form a chain through `bent`: the arm reaches -60
 * at the end of `kneel`, swings from -60 to -90 in `work`, and starts from -60 again in `rise`.
 * Change the kneeling values in `bent` and the swings of `work` together, or the figure jumps
 * between them.
 */
const hero: Animations = {
  newAnimation: idle,
  idle,
  walk: gait(16, 26, 3, 0),
  run: gait(12, 40, 7, 8),
  down: once(12, { all: { rot: going(12, 0, LYING.rot, 'quadIn') }, shadow: { x: keys({ 0: 0, 12: 110 }), sx: keys({ 0: 1, 12: 1.5 }) } }, dark),
  lie: endless(60, { all: lying, ...fallenLamp, torso: { sx: swing(60, 1, 1.03) } }, dark),
  crawl: endless(
    28,
    {
      all: { ...lying, x: swing(28, LYING.x - 7, LYING.x + 7) },
      footL: { rot: swing(28, 24, -24) },
      footR: { rot: swing(28, -24, 24) },
      armB: { rot: swing(28, 60, 130) },
      ...fallenLamp,
      carry: { rot: swing(28, 8, -12) },
    },
    dark,
  ),
  out: once(24, { all: lying, ...fallenLamp }, fading('hero', going(24, 1, 0.35), dark)),
  relit: once(
    11,
    { all: { x: going(6, LYING.x, 0), y: going(6, LYING.y, 0), rot: going(6, LYING.rot, 0) }, halo: flaring },
    { ...lights({ 0: 1, 2: 0 }), halo: { alpha: keys({ 0: 0, 5: [0.9, 'quadOut'], 11: 0 }) } },
  ),
  hit: once(12, { all: { x: thrust(2, 12, -16), rot: thrust(2, 12, -13) }, lamp: { rot: shaking(12, 3, 26) } }, lights({ 0: 1, 2: 0, 4: 1, 6: 0 })),
  kneel: once(
    8,
    bent((to) => going(8, 0, to)),
  ),
  work: endless(16, {
    ...bent(held),
    armB: { rot: swing(16, -60, -90) },
    carry: { rot: swing(16, 8, 20) },
    headAll: { rot: swing(16, 6, 9) },
    lamp: { rot: behind(16, -28, -16, 3) },
  }),
  rise: once(
    9,
    bent((from) => going(9, from, 0)),
  ),
  cast: once(
    13,
    {
      carry: { x: thrust(4, 13, 16), rot: thrust(4, 13, -26) },
      torso: { rot: thrust(4, 13, 8) },
      armB: { rot: thrust(4, 13, 40) },
      lamp: sized(thrust(4, 13, 1.35, 1)),
      halo: flaring,
    },
    { halo: { alpha: thrust(4, 13, 0.8) } },
  ),
  gather: once(
    24,
    {
      carry: { rot: going(20, 0, -38) },
      lamp: { rot: going(20, 0, 38) },
      armB: { rot: going(20, 0, 80) },
      torso: { y: going(20, 0, 6) },
      halo: sized(going(24, 0.6, 1.6)),
    },
    { halo: { alpha: going(24, 0, 0.9) } },
  ),
  aim: endless(20, {
    carry: { x: held(14), rot: swing(20, -20, -23) },
    torso: { rot: held(6) },
    armB: { rot: held(30) },
    lamp: { rot: held(16), ...sized(swing(20, 1.2, 1.32)) },
  }),
  struggle: once(42, {
    all: { rot: shaking(42, 5, 6) },
    armB: { rot: shaking(42, 4, 34) },
    headAll: { rot: shaking(42, 7, 6) },
    lamp: { rot: shaking(42, 5, 22) },
  }),
  win: once(30, {
    armB: { rot: keys({ 0: [0, 'backOut'], 8: 92 }) },
    all: { y: keys({ 0: [0, 'quadOut'], 6: [-12, 'quadIn'], 12: [0, 'quadOut'], 18: [-12, 'quadIn'], 24: 0 }) },
  }),
}

// --- ghosts

const LATE = 6

/**
 * Hovering for standing and moving ghosts alike: `reach` is how far the tail sways, `lean` tilts
 * the body and `tail` stretches the tail. Tail and sleeves follow `LATE` frames behind, and the
 * back sleeve trails at twice the lean. Gliding with a lean of 16 turns the tail between 13 and 19
 * degrees and that sleeve between 28 and 37.
 */
const drift = (reach: number, lean = 0, tail = 1) =>
  endless(60, {
    all: { y: swing(60, 0, -6), rot: held(lean) },
    tail: { x: behind(60, -reach, reach, LATE), rot: behind(60, lean - 3, lean + 3, LATE), sy: held(tail) },
    sleeveB: { rot: behind(60, 2 * lean - 4, 2 * lean + 5, LATE) },
    sleeveF: { rot: behind(60, 5, -4, LATE) },
    talisman: { rot: swing(60, -5, 5) },
    wisp: { y: swing(60, 3, -5) },
  })

/** A blow: up slowly, down quickly, and back to rest. */
const striking = (up: number, down: number) => keys({ 0: [0, 'quadOut'], 9: [up, 'quadIn'], 13: [down, 'quadInOut'], 24: 0 })

/**
 * In `attack` the sleeve and wisp peak at frame 5, one after the body, so that the arm seems to
 * follow the lunge. `kill` uses `striking` for all its bones, so they are raised at frame 9 and
 * land together at 13: the wisp goes from -100 to 70 in those four frames. In `appear` the fade
 * ends at frame 12, before the rise does at 14.
 */
const ghost: Animations = {
  newAnimation: drift(1),
  idle: drift(1),
  walk: drift(6, 5),
  glide: drift(8, 16, 1.45),
  attack: once(15, { all: { x: thrust(4, 15, 22), rot: thrust(4, 15, 9) }, sleeveF: { rot: thrust(5, 15, -70) }, wisp: { x: thrust(5, 15, 26) } }),
  recoil: once(16, {
    all: { x: thrust(3, 16, -24), rot: thrust(3, 16, -14) },
    sleeveF: { rot: thrust(3, 16, -50) },
    sleeveB: { rot: thrust(3, 16, 50) },
    wisp: sized(thrust(3, 16, 0.5, 1)),
  }),
  kill: once(24, {
    all: { y: striking(-26, 10), rot: striking(-6, 12) },
    sleeveF: { rot: striking(-95, 24) },
    sleeveB: { rot: striking(130, -40) },
    wisp: { y: striking(-100, 70) },
  }),
  cast: once(14, {
    all: { rot: thrust(4, 14, 6) },
    sleeveF: { rot: thrust(4, 14, -34) },
    wisp: { x: thrust(4, 14, 18), y: thrust(4, 14, -20), ...sized(thrust(4, 14, 1.6, 1)) },
  }),
  gather: once(30, {
    all: { y: going(26, 0, -20) },
    sleeveF: { rot: going(26, 0, -60) },
    sleeveB: { rot: going(26, 0, 96) },
    wisp: { y: going(26, 0, -70), ...sized(going(30, 1, 1.8)) },
  }),
  appear: once(14, { all: { y: going(14, 30, 0), sx: going(14, 0.6, 1, 'backOut') } }, fading('ghost', going(12, 0, 1))),
  struggle: once(36, {
    all: { rot: shaking(36, 6, 7) },
    sleeveF: { rot: shaking(36, 4, 24) },
    sleeveB: { rot: shaking(36, 4, -24) },
    talisman: { rot: shaking(36, 3, 20) },
  }),
}

/**
 * Some names, such as `cast` and `struggle`, exist in both sets but move different bones: arm,
 * lamp and `carry` for a hero, sleeves, talisman and wisp for a ghost. A set therefore fits only
 * figures of its own camp.
 */
export const actions: Record<Camp, Animations> = { hero, ghost }
