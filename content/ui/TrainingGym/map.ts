/** The schematic map, and what is placed on it. The code places these items by their middles. */

import { ELEMENTS } from '../kit/elements'
import { BY_CENTRE, hudText } from '../kit/hud'
import type { Box } from '../kit/index'
import { bare, drawing, face, fade, glow, holder, icon, loader, panel, part, pill, pulse, ring, steps, stone, text, theme, use, veil } from '../kit/index'
import { box, path } from '../kit/svg'
import { elementBadge, FIVE } from './elements'

/**
 * The replay page needs this too: it places the map by its middle, at 24 + 296 = 320 and 104 + 296
 * = 400.
 */
export const MAP = 592
const { night, lamp, camp, brass } = theme

// --- heroes

const FACE = 40
/**
 * Drawn 6 larger than the face and centred behind it, so 3 of the colour show on every side.
 */
const rim = (color: string) => drawing(FACE + 6, FACE + 6, box(0, 0, FACE + 6, FACE + 6, 10, color, { line: night[0], width: 1 }))

/** `boxes` lie over the portrait's picture. */
const portrait = (color: string, details: Parameters<typeof bare>[2], ...boxes: Box[]) =>
  bare(
    FACE,
    FACE,
    { ...details, controllers: { ctrlSelf: 2, ...details.controllers } },
    face(rim(color), { at: 'center', show: { ctrlSelf: 0 } }),
    face(rim(lamp[1]), { at: 'center', show: { ctrlSelf: 1 } }),
    holder('iconBox', FACE, FACE),
    ...boxes,
  )

/**
 * The order is the order of layers: the number comes after both veils and so stays bright when the
 * hero is down or out. The pivot of txtTitle is its middle, because "reveal" pulses it and it
 * would otherwise grow away from its stone. beRescuing starts hidden and is independent of
 * "ctrlState".
 */
const HumanPortrait = portrait(
  brass[3],
  { controllers: { ctrlState: ['normal', 'out', 'down'] }, transitions: { reveal: pulse('txtTitle') } },
  veil(night[0], 0.7, { show: { ctrlState: 'out' } }),
  icon('out', 26, theme.state.out, { at: 'center', show: { ctrlState: 'out' } }),
  veil(theme.state.down, 0.55, { show: { ctrlState: 'down' } }),
  stone(24, night[0], { x: 24, y: 24 }),
  text('txtTitle', '', { style: 'label', size: 18, x: 24, y: 23, w: 24, align: 'center', pivot: [0.5, 0.5] }),
  part('beRescuing', { x: -12, y: -12, hidden: true }, stone(26, night[0]), icon('heal', 20, 'good', { x: 3, y: 3 })),
)

/**
 * Points up, with its tip at the top middle, so a rotation of 0 means upwards.
 */
const arrow = (color: string) => drawing(20, 14, path('M10 1L19 13H1Z', color, { line: night[0], width: 1.5 }))

/**
 * dirArrow is 80 high and turns about its middle, while the arrow fills only its top 14. Turning
 * the part therefore carries the arrow round the portrait, which reaches 20 up from the centre.
 * "kind" is a controller of dirArrow and has to be set apart from "ctrlType", which only changes
 * the portrait.
 */
const HeroIcon = bare(
  FACE,
  FACE,
  { ...BY_CENTRE, opaque: false, controllers: { ctrlType: ['human', 'ghost'] } },
  part(
    'dirArrow',
    { at: 'center', w: 20, h: 80, pivot: [0.5, 0.5], controllers: { kind: 3 } },
    ...[brass[0], camp.ghost, lamp[1]].map((color, kind) => face(arrow(color), { show: { kind } })),
  ),
  loader('comLoader', { w: FACE, h: FACE, url: 'HumanPortrait', looks: { ctrlType: { ghost: { url: 'GhostPortrait' } } } }),
)

/** Grows and fades. */
const ripple = (size: number, seconds: number, ...boxes: Box[]) => {
  // A ripple of size 80 grows from 48 to 112 while it fades. It ends fully transparent, not
  // removed; playing it again starts from the first keys.
  const t0 = steps({
    '': [
      [0, { scale: 0.6, alpha: 1 }],
      [seconds, { scale: 1.4, alpha: 0 }],
    ],
  })
  // Placed by its centre, so that the ripple spreads evenly round the point where it was put.
  return bare(size, size, { ...BY_CENTRE, opaque: false, transitions: { t0 } }, ...boxes)
}

// --- coffers

/** The pivot lies below the text, so that it appears above its coffer. */
const OpenCofferBoxProgress = bare(
  60,
  28,
  { pivot: [0.35, 1.6, 1], opaque: false, transitions: { show: fade(0, 1), hide: fade(1, 0) } },
  pill({ w: 60, h: 28, solid: true }),
  hudText('txtValue', '0%', { color: 'accent', y: 1, w: 60, align: 'center' }),
)

/** The coffer's three openings are shown as three dots. */
const cofferBox = (element: number) =>
  bare(
    44,
    56,
    { pivot: [0.5, 0.4, 1], opaque: false, controllers: { type: 2, c1: 4, locked: 2, isOpening: 2 } },
    part(
      'mc',
      { x: -28, y: -28, w: 100, h: 100, pivot: [0.5, 0.5], show: { isOpening: 1 }, transitions: { t0: pulse() } },
      glow(100, { alpha: 1 }, theme.seal[0]),
    ),
    glow(96, { x: -26, y: -26, alpha: 0.8, show: { c1: 3 } }, ELEMENTS[element - 1].main),
    elementBadge(element, 40, { x: 2, y: 2 }),
    ...[0, 1, 2].flatMap((i) => [
      stone(12, night[0], { x: 3 + 13 * i, y: 43 }),
      stone(8, night[5], { x: 5 + 13 * i, y: 45 }),
      stone(8, lamp[1], { x: 5 + 13 * i, y: 45, show: { c1: [1, 2, 3].slice(i) } }),
    ]),
    stone(40, night[0], { x: 2, y: 2, alpha: 0.6, show: { locked: 1 } }),
    icon('lock', 26, 'danger', { x: 9, y: 9, show: { locked: 1 } }),
    use('progress', OpenCofferBoxProgress, { hidden: true }),
  )

/**
 * Later layers lie over earlier ones: effects cover the coffers but not the heroes, and uiLayer
 * covers everything. All five have the same size and origin, so one position means the same point
 * in each of them. They let touches through. The panel reaches 3 beyond the map and does not move
 * that origin.
 */
const GymMap = bare(
  MAP,
  MAP,
  { ...BY_CENTRE },
  panel({ x: -3, y: -3, w: MAP + 6, h: MAP + 6 }),
  ...['mapLayer', 'cofferLayer', 'effectLayer', 'heroLayer', 'uiLayer'].map((name) => holder(name, MAP, MAP, { touch: false })),
)

/**
 * The replay page uses GymMap and CofferBox1 to CofferBox5 by these names, and HeroIcon loads
 * HumanPortrait or GhostPortrait. GhostPortrait has no "ctrlState": only the human one can be
 * shown down or out.
 */
export const mapItems = {
  HumanPortrait,
  GhostPortrait: portrait(camp.ghost, {}),
  HeroIcon,
  HitedAnim: ripple(64, 0.35, icon('attack', 64, 'danger')),
  HpUpAnim: ripple(56, 0.6, icon('regen', 56, 'good')),
  HumanUseSkillAnim: ripple(80, 0.5, ring(80)),
  GhostUseSkillAnim: ripple(120, 0.5, glow(120, { alpha: 1 }, camp.ghost)),
  HumanWinAnim: ripple(280, 1.5, glow(280, { alpha: 1 }), ring(140, { at: 'center' })),
  OpenCofferBoxProgress,
  ...Object.fromEntries(FIVE.map((element) => [`CofferBox${element}`, cofferBox(element)])),
  GymMap,
}
