/** Coffers, boxes, and what falls out of them. */
import { rowsOf } from '#content/tables/rowsOf'
import { iconWithShade } from '#content/ui/kit/iconArt'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { FxColour } from './fx'
import { fxColours } from './fx'
import type { Animations } from './keys'
import { endless, going, held, keys, once, shaking, sized, still, swing, thrust } from './keys'
import type { Drawn, Part, Rig } from './rig'
import { around, assemble, within } from './rig'
import { BRASS, light, OUTLINE, shade, stroke } from './strokes'

/** A chest is drawn a little below its place, so that its middle lies on it. */
const FOOT = 12

/** The lid hangs on the upper edge of the body. */
function chest(width: number, [pale, main, deep]: readonly string[]): Part[] {
  // All measures follow from the width. A width of 68 gives a half of 34, a body 30 high and a lid
  // 24 high; 48 gives 24, 21 and 17.
  const [half, low, high] = [width / 2, Math.round(0.44 * width), Math.round(0.36 * width)]
  // The straps mirror each other, from 0.44 to 0.62 of the half width on either side. Body and lid
  // use the same places, so the straps meet when the chest is closed.
  const straps = (top: number, height: number) => [-0.62, 0.44].map((x) => box(x * half, top, 0.18 * half, height, 1, BRASS)).join('')
  const body = box(-half, 0, width, low, 4, `${main} > ${deep}`, OUTLINE) + box(-half + 1, 0, width - 2, low - 1, 4, deep, { alpha: 0.45 }) + straps(0, low - 1)
  // The lid's zero is its lower edge, and the dome rises from there to `-high`. As the body's zero
  // is its upper edge, the closed lid needs no offset.
  const dome = `M${-half} 0V${12 - high}Q${-half} ${-high} ${12 - half} ${-high}H${half - 12}Q${half} ${-high} ${half} ${12 - high}V0Z`
  const eye = 0.12 * width
  const lid =
    path(dome, `${main} > ${deep}`, OUTLINE) +
    stroke(`M${8 - half} ${5 - high}H${half - 8}`, pale, 2.5, 0.55) +
    straps(1 - high, high - 1) +
    box(-half, -2, width, 4, 1, BRASS) +
    disc(0, 1, eye, BRASS, OUTLINE) +
    box(-0.32 * eye, 1 - 0.32 * eye, 0.64 * eye, 0.64 * eye, 0, OUTLINE.line)
  // The body's picture includes a pale strip from 9 above its edge to 3 below. The closed lid
  // covers it, and a lid raised by 9 uncovers it as light from inside. The numbers given to
  // `within` leave room for strip and outline, so they must grow with the drawing.
  return [
    { name: 'shadow', on: 'all', look: shade(half + 6) },
    { name: 'body', on: 'all', at: [0, -low], look: within(half + 1, 10, low + 1, box(3 - half, -9, width - 6, 12, 2, `#FFFFFF > ${pale}`) + body) },
    { name: 'lid', on: 'body', look: within(half + 1, high + 1, eye + 2, lid) },
  ]
}

const STAR = 'M0 -10L3 -3.6L10 -2.8L4.8 2L6.2 9L0 5.5L-6.2 9L-4.8 2L-10 -2.8L-3 -3.6Z'
/**
 * With the lit stars' glow of 16 the outer ones reach down to -58, just above the closed lid,
 * whose top is at -54.
 */
const STAR_PLACES: [number, number][] = [
  [-22, -74],
  [0, -79],
  [22, -74],
]
const star = (fill: string) => path(STAR, fill, { line: theme.night[0], width: 1.6, more: 'stroke-linejoin="round"' })
const emptyStar = around(12, star(`${theme.night[5]} > ${theme.night[4]}`))

/**
 * Each lit star lies exactly over its empty socket and comes after it in the list. `aura` and
 * `rays` start with alpha 0, so they show only in animations that give them one.
 */
function coffer(element: string, colours: readonly string[]): Rig {
  const [pale, main] = colours
  const litStar = around(16, softDisc(0, 0, 16, 16, main, 0.7) + star(`${pale} > ${main}`))
  const parts: Part[] = [
    { name: 'all', at: [0, FOOT] },
    { name: 'aura', on: 'all', at: [0, -36], look: light(84, main), alpha: 0 },
    ...chest(68, colours),
    { name: 'rays', on: 'body', look: light(44, pale), alpha: 0 },
    { name: 'stars', on: 'all' },
    ...STAR_PLACES.flatMap((at, i): Part[] => [
      { name: `socket${i + 1}`, on: 'stars', at, look: emptyStar },
      { name: `star${i + 1}`, on: 'stars', at, look: litStar },
    ]),
  ]
  const flash = { alpha: thrust(10, 24, 1) }
  // The flash peaks at frame 10, just before the lid is highest at 11, and the lid is shut again
  // at 20. `open1` and `open2` share this one animation.
  const stage = once(24, { all: { rot: shaking(10, 2, 3) }, lid: { y: keys({ 6: [0, 'backOut'], 11: [-9, 'quadIn'], 20: 0 }) } }, { aura: flash, rays: flash })
  // `open3` ends with alpha 0.9, the lid at -9 and flattened to 0.7, which is where `openAll`
  // begins, so the loop can follow without a jump. Flattening keeps the raised lid's top near -56
  // instead of -63, clear of the stars.
  const lightingUp = { alpha: going(16, 0, 0.9) }
  const animations: Animations = {
    idle: still,
    open1: stage,
    open2: stage,
    open3: once(
      30,
      { all: { rot: shaking(12, 2, 4) }, lid: { y: keys({ 10: [0, 'backOut'], 18: -9 }), sy: keys({ 10: 1, 18: 0.7 }) } },
      { aura: lightingUp, rays: lightingUp },
    ),
    openAll: endless(
      60,
      { lid: { y: held(-9), sy: held(0.7) }, stars: { y: swing(60, 0, -4) } },
      { aura: { alpha: swing(60, 0.9, 0.55) }, rays: { alpha: swing(60, 0.9, 0.6) } },
    ),
  }
  // The count only makes the names: all four vanish and appear alike, and the stars are not
  // touched here.
  for (const count of [0, 1, 2, 3]) {
    animations[`openDisappear${count}`] = once(10, { all: sized(going(10, 1, 0, 'quadIn')) })
    animations[`openAppear${count}`] = once(10, { all: sized(going(10, 0, 1, 'backOut')) })
  }
  return assemble(`coffer_${element}`, parts, animations, [80, 64])
}

/**
 * Three shades in the order that `chest` reads them: pale, main, deep. Each key ends the name of a
 * rig, as in `box_item`.
 */
const BOXES = {
  item: ['#E0B27A', '#A06E3C', '#54341A'],
  key: ['#C4D2F4', '#62739F', '#2C3658'],
  superKey: ['#FFC9B8', '#D0452F', '#6E1810'],
}

/**
 * The tip is at the origin, so the place given to the part is the point that the arrow touches.
 */
const arrow = within(14, 26, 3, path('M0 0L-12 -13H-5V-24H5V-13H12Z', `${theme.lamp[0]} > ${theme.lamp[2]}`, { ...OUTLINE, more: 'stroke-linejoin="round"' }))

/**
 * The arrow does not hang on `all`, so the stretch in `appear` leaves it alone. It stays invisible
 * until `arrowIdle` sets its alpha to 1 and moves its tip between -82 and -92.
 */
function smallBox(kind: string, colours: readonly string[]): Rig {
  const parts: Part[] = [{ name: 'all', at: [0, FOOT] }, ...chest(48, colours), { name: 'arrow', at: [0, -82], look: arrow, alpha: 0 }]
  const animations = {
    idle: still,
    appear: once(12, { all: { sx: thrust(4, 12, 1.1, 1), sy: thrust(4, 12, 1.14, 1) }, lid: { y: thrust(5, 12, -3) } }),
    arrowIdle: once(30, { arrow: { y: swing(30, 0, -10) } }, { arrow: { alpha: held(1) } }),
  }
  return assemble(`box_${kind}`, parts, animations, [64, 52])
}

/**
 * `colour` must be a key of `fxColours`, as its two shades are unpacked at once. The frame of 34
 * is set by the glow, not by the plate of 21.
 */
function token(sign: string, colour: FxColour): Drawn {
  const [pale, main] = fxColours[colour]
  const plate = disc(0, 0, 21, `${theme.night[3]} > ${theme.night[1]}`, { line: main, width: 2 })
  return around(34, softDisc(0, 0, 34, 34, main, 0.8) + plate + iconWithShade(sign, -14, -15, 28, `${pale} > ${main}`, 1))
}

/** Loot that hovers over its place. */
const lying = (url: string, look: Drawn | Drawn[]) =>
  assemble(
    url,
    [
      { name: 'shadow', look: shade(15, 4) },
      { name: 'byElement', at: [0, -24], look },
    ],
    { idle: endless(48, { byElement: { y: swing(48, 0, -5) }, shadow: sized(swing(48, 1, 0.85)) }) },
    [56, 56],
  )

const elements = Object.keys(theme.element) as FxColour[]

/** An effect's `url` for loot: "loot", a meaning of `ui/kit/icons.ts`, and optionally a colour. */
const loot = [...new Set(rowsOf('effect').flatMap(({ url }) => url || []))].flatMap((url) => {
  // "loot_key" gives the sign "key" in the colour "lamp", and a third piece replaces that colour.
  // The sign's name cannot contain an underscore itself. Urls of another kind return an empty
  // list, which `flatMap` drops.
  const [kind, sign, colour = 'lamp'] = url.split('_')
  return kind === 'loot' ? lying(url, token(sign, colour as FxColour)) : []
})

/**
 * The key is one rig with a picture for each element, in the order of `theme.element`, whereas
 * each coffer is a rig of its own. Reordering the elements in the theme therefore changes which
 * picture of the key has which index.
 */
export default [
  ...elements.map((element) => coffer(element, fxColours[element])),
  ...Object.entries(BOXES).map(([kind, colours]) => smallBox(kind, colours)),
  lying(
    'key',
    elements.map((element) => token('key', element)),
  ),
  ...loot,
]
