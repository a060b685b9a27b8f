/** What stands in the town and has a state: lamps, the lamp wheel, altars, the candle and its coffin, the way out. */
import { drawIcon } from '#content/ui/kit/iconArt'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import { fxColours } from './fx'
import { behind, endless, going, held, once, shaking, sized, still, swing } from './keys'
import type { Part } from './rig'
import { around, assemble, within } from './rig'
import { BRASS, flame, groundShade, LACQUER, light, OUTLINE, oval, PAPER_LIT, PAPER_OUT, rayed, STONE, scaled, stroke, WOOD } from './strokes'

/** A lantern that hangs from the origin. */
const lantern = (paper: string) =>
  stroke('M0 0V9M0 36V46', theme.brass[1], 2) +
  stroke('M0 40V48', theme.seal[0], 2.5) +
  oval(0, 22, 15, 13, paper, { line: '#7A3F12', width: 1, lineAlpha: 0.5 }) +
  stroke('M-5 10Q-10 22 -5 34M5 10Q10 22 5 34', '#7A3F12', 1, 0.3) +
  box(-7, 7, 14, 4, 2, BRASS) +
  box(-7, 33, 14, 4, 2, BRASS)

/**
 * The arm reaches to x = 34 at a height of about 90; the lantern hangs from it at (26, -88), both
 * in `lampDrawing` and in `lampParts`.
 */
const post =
  groundShade(18, 2) +
  path('M-11 3L-8 -7H8L11 3Z', STONE, OUTLINE) +
  box(-3, -96, 6, 90, 2, WOOD) +
  box(-8, -92, 42, 5, 2, WOOD) +
  stroke('M2 -72L18 -88', '#5E3B1E', 3)

/** The street lamp at rest, with its foot on the origin. */
export const lampDrawing = `${post}<g transform="translate(26 -88)">${lantern(PAPER_LIT)}</g>`

/** Also used for hiders who are disguised as a lamp. */
export const lampParts: Part[] = [
  { name: 'post', look: within(36, 98, 8, post) },
  { name: 'lantern', on: 'post', at: [26, -88], look: [PAPER_LIT, PAPER_OUT].map((paper) => within(17, 1, 50, lantern(paper))) },
  { name: 'glow', on: 'lantern', at: [0, 22], look: around(56, softDisc(0, 0, 56, 56, theme.lamp[1], 0.55) + softDisc(0, 0, 13, 13, '#FFFDF0')) },
]

/**
 * Shared by the lit and the unlit lamp, so that both sway alike. The glow hangs on the lantern and
 * swings with it.
 */
const swaying = { lantern: { rot: swing(90, -3, 3) } }

/**
 * "play" is the lit lamp and "idle" the one that is out: index 1 is the dark paper, and the glow
 * is hidden.
 */
const lamp = assemble('lamp', lampParts, {
  play: endless(90, swaying, { glow: { alpha: swing(90, 1, 0.8) } }),
  idle: endless(90, swaying, { lantern: { index: held(1) }, glow: { alpha: held(0) } }),
})

/**
 * The lanterns are centred 29 from the hub and reach out to 36.5, so a box of 38 holds them with
 * their outline.
 */
const wheel = (paper: string) =>
  around(
    38,
    disc(0, 0, 29, 'none', { line: '#8E5F33', width: 4 }) +
      rayed(6, stroke('M0 0V-26', '#8E5F33', 3) + oval(0, -29, 7.5, 7, paper, OUTLINE)) +
      disc(0, 0, 6, BRASS, OUTLINE),
  )

/**
 * The pictures of the wheel are in the opposite order to those of the lamp: dark is 0, lit is 1.
 * At rest the first one shows and the glow has alpha 0. "play" turns the wheel by a full 360
 * degrees at an even pace, so that the loop closes without a jerk.
 */
const generator = assemble(
  'generator',
  [
    { name: 'glow', at: [0, -48], look: light(70, theme.lamp[1], 0.6), alpha: 0 },
    { name: 'stand', look: within(40, 52, 16, groundShade(38, 4) + stroke('M-22 0L0 -48L22 0', '#4E3018', 6) + box(-30, -4, 60, 11, 3, WOOD, OUTLINE)) },
    { name: 'wheel', at: [0, -48], look: [wheel(PAPER_OUT), wheel(PAPER_LIT)] },
  ],
  { idle: still, play: endless(120, { wheel: { rot: going(120, 0, 360, 'linear') } }, { wheel: { index: held(1) }, glow: { alpha: held(1) } }) },
)

/**
 * The two candles stand at x = -29 and 29 with their tops at -32. The flames of the altar are
 * placed to match, at -31, and have to move along if the candles do.
 */
const altarTable =
  groundShade(48, 22) +
  box(-36, -4, 72, 28, 3, STONE, OUTLINE) +
  box(-41, -26, 82, 28, 4, '#C9C6BA > #96948F', OUTLINE) +
  path('M-15 -25H15V18L0 23L-15 18Z', LACQUER) +
  disc(0, 9, 5, 'none', { line: theme.brass[1], width: 1.5 }) +
  stroke('M-3 -30L-5 -47M0 -30V-49M3 -30L5 -47', '#B9382A', 1.5) +
  path('M-13 -31H13Q13 -14 0 -14Q-13 -14 -13 -31Z', BRASS, OUTLINE) +
  [-29, 29].map((x) => oval(x, -11, 6, 3, BRASS) + box(x - 3, -32, 6, 21, 1.5, '#FBF0D8 > #DCC596')).join('')

/**
 * Width and height change against each other: at its tallest, 1.15, the flame is at its narrowest,
 * 0.88.
 */
const flickering = { sx: swing(14, 1, 0.88), sy: swing(14, 1, 1.15) }
/**
 * The order counts: `burning(0)` shows the danger colours for "red_idle", `burning(1)` the good
 * ones for "green_idle".
 */
const altarFlames = [fxColours.danger, fxColours.good].map(flame)
const burning = (index: number) => endless(14, { left: flickering, right: flickering }, { left: { index: held(index) }, right: { index: held(index) } })

/**
 * Index -1 picks no picture, so the candles have no flame in "red_stand", until one of the burning
 * animations sets an index.
 */
const altar = assemble(
  'altar',
  [
    { name: 'table', look: within(50, 52, 36, altarTable) },
    { name: 'left', at: [-29, -31], look: altarFlames, index: -1 },
    { name: 'right', at: [29, -31], look: altarFlames, index: -1 },
  ],
  { red_stand: still, red_idle: burning(0), green_idle: burning(1) },
)

/**
 * The candle has no flame of its own. Its wick ends at -49; the flames are separate skeletons,
 * `flame_lamp` and `flame_good`.
 */
const candlestick =
  groundShade(15, 2) +
  oval(0, 0, 11, 4.5, BRASS, OUTLINE) +
  box(-2, -20, 4, 20, 1, BRASS) +
  oval(0, -20, 9, 3, BRASS) +
  box(-4.5, -45, 9, 25, 2, LACQUER) +
  stroke('M0 -45V-49', OUTLINE.line, 1.5)

const flames = (['lamp', 'good'] as const).map((colour) =>
  assemble(`flame_${colour}`, [{ name: 'flame', look: flame(fxColours[colour]) }], { idle: endless(14, { flame: flickering }) }),
)

/**
 * Chest and lid share this outline, so that the closed lid covers the chest. It is widest, 60, at
 * the shoulders and narrows towards the foot.
 */
const COFFIN = 'M-22 -60H22L30 -34L21 60H-21L-30 -34Z'
const coffinLid =
  path(COFFIN, '#6A3A2C > #3A1D18', OUTLINE) +
  scaled(0.84, path(COFFIN, 'none', { line: theme.brass[2], width: 1.6 })) +
  box(-7, -38, 14, 44, 1, '#F7E3A6 > #D9AE5C') +
  stroke('M-3 -31H3M0 -31V-22M-4 -22H4M-3 -16L3 -9M3 -16L-3 -9M0 -5V1', '#B9382A', 1.8)
/**
 * The lid slides 24 to the right and turns by 14 degrees. "play" holds these same values, so a
 * coffin that has been opened can go over to it without a jump.
 */
const ajar = (frames: number) => ({ lid: { x: going(frames, 0, 24), rot: going(frames, 0, 14) } })
/**
 * The lid takes 12 of the 20 frames. `index` chooses the light that comes out: 0 has the good
 * colour, 1 the lamp's.
 */
const releasing = (index: number) => once(20, ajar(12), { breath: { index: held(index) } })

/**
 * The breath is listed between chest and lid, so that it shines out of the coffin from under the
 * lid.
 */
const coffin = assemble(
  'coffin',
  [
    { name: 'chest', at: [0, 4], look: within(32, 62, 62, path(COFFIN, '#2A1512', OUTLINE) + scaled(0.84, path(COFFIN, '#0A0608'))) },
    { name: 'breath', at: [-8, -10], look: [light(40, fxColours.good[1]), light(40, theme.lamp[1])], index: -1 },
    { name: 'lid', at: [0, -3], look: within(32, 62, 62, coffinLid) },
  ],
  { idle: still, play: endless(30, { lid: { x: held(24), rot: held(14) } }), open1: releasing(0), open2: releasing(1) },
)

const hatch =
  disc(0, 0, 44, STONE, OUTLINE) +
  rayed(8, stroke('M-6 -38H6M-6 -34H-1M2 -34H6', '#4B4A52', 1.8)) +
  disc(0, 0, 29, '#4A3826 > #2A1E14', OUTLINE) +
  drawIcon('gate', -18, -19, 36, BRASS)

const tube = within(3, 1, 28, stroke('M0 0V8', theme.paper[2], 1) + box(-2, 8, 4, 18, 2, BRASS))
const TUBES = ['tube0', 'tube1', 'tube2']
/**
 * The tubes follow one another with delays of 2, 5 and 8 frames, so that they don't swing as one.
 * The delays stay below the shortest loop, 24 frames.
 */
const ringing = (frames: number, reach: number) =>
  endless(frames, Object.fromEntries(TUBES.map((name, i) => [name, { rot: behind(frames, -reach, reach, 2 + 3 * i) }])))

/**
 * The tubes hang at x = 15, 22 and 29, under the roof that spans 10 to 34. "play" is the same
 * swinging as "idle", three times as fast and 14 degrees wide instead of 4.
 */
const windChime = assemble(
  'windChime',
  [
    {
      name: 'stand',
      look: within(36, 72, 6, groundShade(12, 1) + stroke('M0 0V-60Q0 -69 10 -69H22V-62', '#6B4A22', 3.5) + path('M10 -55L22 -64L34 -55Z', LACQUER, OUTLINE)),
    },
    ...TUBES.map((name, i): Part => ({ name, at: [15 + 7 * i, -55], look: tube })),
  ],
  { idle: ringing(72, 4), play: ringing(24, 14) },
)

/**
 * For things without any movement: one picture and an "idle" in which nothing changes.
 */
const plain = (path: string, look: Part['look']) => assemble(path, [{ name: 'body', look }], { idle: still })

const wrapping = stroke('M-25 -78Q0 -62 27 -84M-30 -56Q0 -38 30 -62M-28 -32Q0 -16 29 -40M-20 -12Q2 -2 23 -20M-22 -90Q10 -60 24 -18', '#7388C4', 1.6, 0.8)

/**
 * The lower end of the cocoon lies about on the origin, so the shaking tilts it about its foot and
 * not about its middle.
 */
const cocoon = assemble(
  'cocoon',
  [
    {
      name: 'body',
      look: within(
        44,
        106,
        4,
        oval(0, -51, 31, 52, '#FBFCFF > #A6B7E8', { line: '#4B5C96', width: 1.5 }) + softDisc(0, -68, 26, 28, theme.lamp[1], 0.8) + wrapping,
      ),
    },
  ],
  { idle: endless(20, { body: { rot: shaking(20, 5, 5) } }) },
)

/**
 * The ring has faded to nothing when it is largest, which hides the leap back to a tenth of its
 * size at the start of the next round.
 */
const ripples = assemble('ripples', [{ name: 'ring', look: within(42, 22, 22, oval(0, 0, 40, 20, 'none', { line: '#C9F0FF', width: 1.5 })) }], {
  idle: endless(90, { ring: sized(going(90, 0.1, 1.4)) }, { ring: { alpha: going(90, 0.5, 0) } }),
})

export default [
  lamp,
  generator,
  altar,
  coffin,
  windChime,
  cocoon,
  ripples,
  ...flames,
  plain('candle', within(16, 51, 7, candlestick)),
  plain('escapeDoor', around(45, hatch)),
  plain(
    'plank',
    within(
      34,
      9,
      9,
      `<g transform="rotate(-4)">${box(-32, -6, 64, 12, 2, WOOD, OUTLINE)}${disc(-26, 0, 1.5, OUTLINE.line)}${disc(26, 0, 1.5, OUTLINE.line)}</g>`,
    ),
  ),
]
