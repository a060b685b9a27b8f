/** How this season's level carries into the next: a street whose towers grow by a storey with every step. */
import { skinLooks } from '#content/skinLooks'
import { rowsOf } from '#content/tables/rowsOf'
import { drawFigure } from '../kit/figures'
import { bare, drawing, face, glow, panel, part, text, theme, trackAndBar, use, well } from '../kit/index'
import { stage } from '../kit/results'
import { cloud, roofPath, seededRandom } from '../kit/scenery'
import { box, disc, path, softDisc } from '../kit/svg'
import { accents, mix } from '../kit/theme'
import { levelCom, seasonTime, shortcuts, tab } from './pieces'

const { lamp, night, brass, ink, words } = theme
/**
 * The levels that carry over, in the order of the table. Each gives a tower, a lantern and a page
 * of `storeys`, and its index decides the height, so the rows have to run from the lowest step to
 * the highest.
 */
const STEPS = rowsOf('pass_check_level').filter(({ inheritFlag }) => inheritFlag)
const LEFT = 24
const BANNER = { w: 836, h: 244 }
/**
 * As wide as five steps with 6 at either end: 6 + 5 * 244 + 6 = 1232. A sixth step would begin at
 * 1226 and run out of the picture.
 */
const TRACK = { w: 1232, h: 332 }
const PITCH = 244
/** Of the lanterns on the track, which stand before the ground. */
const MIDDLE = 258
/**
 * Where the towers stand. Their pictures are 264 high, so they begin 8 below the top of the track.
 */
const GROUND = 272
/**
 * Radius of a lantern on the track. The length of the bar between two lanterns is derived from it
 * too.
 */
const R = 34
/** Down to here the sky is empty: on high screens it stretches. */
const SKY = 24
/** Between two roofs of the banner, where it stretches on wide screens, and in the street. */
const GAP = 350
const STREET_GAP = 1000

/**
 * Cuts a picture to the rounded panel and then draws the brass line over it, so that the cut can't
 * take away part of the line. The id of the clip path is fixed, so a drawing may use this only
 * once.
 */
const edged = (w: number, h: number, inside: string) => {
  const edge = box(0, 0, w, h, theme.radius.panel, 'none', { line: `${brass[1]} > ${brass[3]}`, width: 2 })
  return `<clipPath id="edge"><rect width="${w}" height="${h}" rx="${theme.radius.panel}"/></clipPath><g clip-path="url(#edge)">${inside}</g>${edge}`
}
/**
 * Moves a shape that is drawn around its own origin to x, y.
 */
const placed = (x: number, y: number, inside: string) => `<g transform="translate(${x} ${y})">${inside}</g>`

/** With its upper left corner at 0, 0; `cord` hangs it from above. */
function lantern(r: number, isLit: boolean, cord = 0) {
  // A cord adds its length above and 16 more below for the tassel. With r 40 and cord 54 the
  // picture is 80 x 160; with r 34 and none it is 68 x 78. The centre of the disc lies at cord + r
  // + 5, which is why lanterns on the track are placed at MIDDLE - R - 5.
  const [w, h] = [2 * r, 2 * r + (cord ? 26 : 10) + cord]
  const cap = (y: number) => box(r / 2, y, r, 8, 3, isLit ? `${brass[1]} > ${brass[3]}` : '#6B7398 > #454D74')
  // The caps come after the disc because they overlap it at the top and bottom.
  const inside = [
    cord ? path(`M${r} 0V${cord}`, 'none', { line: brass[3], width: 2.5 }) : '',
    cord ? path(`M${r} ${cord + 2 * r + 8}V${h}`, 'none', { line: theme.seal[0], width: 4 }) : '',
    disc(r, cord + r + 5, r, isLit ? `${lamp[0]} > ${lamp[2]}` : '#5D6A9C > #414C7C'),
    cap(cord),
    cap(cord + 2 * r + 2),
  ]
  // The name holds the radius and the light but not the cord, so a radius has to keep to one
  // length of cord: 40 hangs by 54, and 34 has none.
  return drawing(w, h, inside.join(''), { name: `lantern.${r}.${isLit}` })
}

/** `storeys` roofs above one another, 170 wide, on the ground at the lower edge. */
function tower(storeys: number, isLit: boolean) {
  // One size for every number of storeys, so all towers can be placed alike and share the ground
  // line. The widest roof, 164, leaves 6 on either side.
  const [w, h] = [176, 264]
  const [roof, wall, base, pane] = isLit
    ? ['#9A5550 > #6B3B48', '#4E2F42', '#2C2340', `${lamp[0]} > ${lamp[2]}`]
    : ['#4E62A6 > #384884', '#2C3868', '#26305C', '#151D40']
  // Each storey is 17 narrower and 34 higher than the one below. The first is 164 wide at y 172,
  // the fifth 96 wide at y 36. A sixth would be at y 2, where the line of its eaves, 12 higher,
  // leaves the picture.
  const levels = Array.from({ length: storeys }, (_, i) => {
    const width = 164 - 17 * i
    const y = h - 92 - 34 * i
    const eaves = isLit
      ? path(`M${-width / 2} -12Q${-0.38 * width} 7 ${-0.2 * width} 7H${0.2 * width}Q${0.38 * width} 7 ${width / 2} -12`, 'none', { line: lamp[1], width: 2 })
      : ''
    return placed(w / 2, y, box(-width * 0.28, -4, width * 0.56, 40, 0, wall) + path(roofPath(width, 24), roof) + eaves)
  })
  // Four windows from x 42 to 134, so their middle is the tower's, 88.
  const panes = [0, 1, 2, 3].map((i) => box(w / 2 - 46 + 24 * i, h - 80, 20, 20, 2, pane))
  // Reversed, so the top storey is painted first and each lower roof covers the foot of the wall
  // above it: a wall reaches 36 below its own y, and the next roof is only 34 further down.
  const inside = [box(22, h - 58, w - 44, 58, 0, base), box(34, h - 90, w - 68, 34, 0, wall), ...levels.reverse(), ...panes]
  return drawing(w, h, inside.join(''), { name: `tower.${storeys}.${isLit}`, painted: true })
}

function street(): string {
  // A fixed seed, so the sky comes out the same each time. The stars take their numbers in turn;
  // another call to roll before or among them would move the ones that follow.
  const roll = seededRandom(29)
  // Between 28 and 208, with a radius below 2, so none reaches into the strip above SKY, where a
  // star would be drawn out into a line.
  const stars = Array.from({ length: 34 }, () => disc(roll() * TRACK.w, SKY + 4 + roll() * 180, 1 + roll(), '#C9D4FF', { alpha: 0.5 }))
  const hill = path(`M0 150Q240 90 520 150T1232 130V${TRACK.h}H0Z`, night[4], { alpha: 0.3 })
  const clouds = cloud(160, 40, 0.8, 0.14) + cloud(720, 40, 0.7, 0.14)
  // From back to front: sky, stars, clouds, hill, and last the ground, which hides the hill's
  // lower part and reaches the edge at 272 + 60 = 332.
  return edged(
    TRACK.w,
    TRACK.h,
    box(0, 0, TRACK.w, TRACK.h, 0, '#1B2450 > #2C3870') + stars.join('') + clouds + hill + box(0, GROUND, TRACK.w, 60, 0, '#1C2549 > #141B38'),
  )
}

/**
 * The accent darkened towards the night; a larger number gives a darker tone, so the walls at 0.8
 * stand out from the roofs at 0.72.
 */
const violet = (dark: number) => mix(accents.violet, night[1], dark)

function ground(): string {
  const light = mix(accents.violet, '#FFFFFF', 0.6)
  // Every other roof is 8 higher. The first two, 116 wide around 290 and 410, leave 348 to 352
  // free, and the strip that stretches, at GAP, lies in there; moving either roof means moving
  // GAP. The walls run on below the banner's edge at 244, where `edged` cuts them.
  const roofs = [290, 410, 540, 660, 790].map((x, i) =>
    placed(x, 236 - (i % 2) * 8, path(roofPath(116, 22), violet(0.72)) + box(-36, 0, 72, 40, 0, violet(0.8))),
  )
  // The moon lies behind the roofs, and the figure comes last, in front of everything.
  const inside = [
    box(0, 0, BANNER.w, BANNER.h, 0, `${violet(0.78)} > ${violet(0.56)}`),
    softDisc(128, 122, 220, 170, accents.violet, 0.5),
    disc(128, 122, 92, `${light} > ${accents.violet}`, { alpha: 0.35 }),
    disc(128, 122, 102, 'none', { line: light, width: 2, lineAlpha: 0.3 }),
    ...roofs,
    placed(118, 262, `<g transform="scale(0.84)">${drawFigure(skinLooks[10801])}</g>`),
  ]
  return edged(BANNER.w, BANNER.h, inside.join(''))
}

/**
 * Spread into whatever belongs to a reached step. With `unlit` it forms pairs in the same place,
 * of which one is visible at a time.
 */
const lit = { show: { inheritC: 1 } }
const unlit = { show: { inheritC: 0 } }
/**
 * Holds both pictures of every tower, two for each step, and shows the one that fits `storeys` and
 * inheritC. The bar leads to this step from the one before, so it starts left of the item: at 34 -
 * 122 - 4 = -92, with a width of 184. It ends at 92 and overlaps the lanterns, whose edges are at
 * -88 and 88, by 4 each. The towers come first so that bar and lantern stand before them. Light
 * and dark have separate level texts, so code has to fill both txtLevel and txtLevel1.
 */
const LevelItem = bare(
  PITCH,
  TRACK.h,
  { opaque: false, controllers: { inheritC: 2, storeys: STEPS.length } },
  glow(280, { x: -18, y: 40, alpha: 0.35, ...lit }),
  ...STEPS.flatMap((_, i) =>
    [false, true].map((isLit) => face(tower(i + 1, isLit), { x: (PITCH - 176) / 2, y: GROUND - 264, show: { storeys: i, inheritC: Number(isLit) } })),
  ),
  part(
    'levelBar',
    { as: 'progress', opaque: false, x: R - PITCH / 2 - 4, y: MIDDLE - 8, w: PITCH - 2 * R + 8, h: 16, controllers: { aniC: 2 } },
    ...trackAndBar(PITCH - 2 * R + 8, 16),
    glow(64, { x: PITCH - 2 * R - 27, y: -24, alpha: 0.9, show: { aniC: 1 }, follow: { bar: 'center-right' } }),
  ),
  glow(130, { x: PITCH / 2 - 65, y: MIDDLE - 65, ...lit }),
  face(lantern(R, false), { x: PITCH / 2 - R, y: MIDDLE - R - 5, ...unlit }),
  face(lantern(R, true), { x: PITCH / 2 - R, y: MIDDLE - R - 5, ...lit }),
  text('txtInherit', '', {
    style: 'title',
    x: PITCH / 2 - R,
    y: MIDDLE - 24,
    w: 2 * R,
    align: 'center',
    looks: { inheritC: { 1: { color: ink[0] } } },
  }),
  text('txtLevel', '', { style: 'heading', size: 24, color: 'dim', y: 297, w: PITCH, align: 'center', ...unlit }),
  text('txtLevel1', '', { style: 'heading', size: 24, color: lamp[0], y: 297, w: PITCH, align: 'center', ...lit }),
)

/** Hangs into the banner; `x` is its middle. */
const level = (name: string, label: string, x: number) => [
  glow(148, { x: x - 74, y: 132, touch: false }),
  face(lantern(40, true, 54), { x: x - 40, y: 105 }),
  text(name, '', { style: 'title', color: ink[0], x: x - 40, y: 180, w: 80, align: 'center' }),
  text('', label, { style: 'label', size: 18, color: words.main, outline: true, x: x - 70, y: 296, w: 140, align: 'center' }),
]

/**
 * Level and season on the left, the banner beside them, the street below; banner and street both
 * end at x 1256. The slices leave only a thin strip to stretch: 2 wide at GAP and at STREET_GAP,
 * and 4 high just above SKY. The steps are named item0, item1 and so on, and each gets its height
 * here through the page of `storeys`; code only has to set its texts, its bar and inheritC. They
 * follow the screen's lower edge, as the street's ground does.
 */
const PassCheckGrowUpUI = tab(
  { cut: { x: 977, y: 366 } },
  stage(
    panel({ x: LEFT, y: 104, w: 376, h: 244 }),
    levelCom(),
    seasonTime('txtSeasonTime', true),
    ...shortcuts(),
    face(drawing(BANNER.w, BANNER.h, ground(), { name: 'growUp', painted: true, slice: [GAP, 0, BANNER.w - GAP - 2, 0] }), { x: 420, y: 104 }),
    text('', '等级继承', { style: 'title', size: 32, x: 682, y: 122 }),
    text('', '本赛季达到下列等级，下赛季\n解锁进阶通行证时直接提升等级', {
      size: 20,
      color: mix(accents.violet, '#FFFFFF', 0.75),
      x: 682,
      y: 170,
      w: 292,
      h: 62,
    }),
    well({ x: 676, y: 250, w: 300, h: 64 }),
    text('txtNextSeasonLevel', '', { style: 'heading', size: 24, color: lamp[0], x: 684, y: 264, w: 284, align: 'center' }),
    ...level('txtLevel', '当前等级', 1052),
    ...level('txtMaxLevel', '最高可继承等级', 1172),
    face(drawing(TRACK.w, TRACK.h, street(), { name: 'street', painted: true, slice: [STREET_GAP, SKY - 4, TRACK.w - STREET_GAP - 2, TRACK.h - SKY] }), {
      x: LEFT,
      y: 364,
    }),
    ...STEPS.map((_, i) =>
      use(`item${i}`, 'LevelItem', { x: LEFT + 6 + i * PITCH, y: 364, follow: { '': ['center-center', 'bottom-bottom'] }, pages: { storeys: i } }),
    ),
  ),
)

/**
 * 'LevelItem' is asked for by name above, so the key must match.
 */
export const items = { LevelItem, PassCheckGrowUpUI }
