import { rowsOf } from '#content/tables/rowsOf'
import { bare, drawing, glow, icon, page, part, picture, pill, progress, screen, steps, text, theme, trackAndBar, uiPackage, use } from './kit/index'
import { appear, cover, goOn, MIDDLE, stage, stamp, vanish } from './kit/results'

/** By `bigID`, as on the small badges. */
const GRADES = ['#7782A8', '#C08A58', '#C9D4F0', '#F4D35E', '#62C97F', '#4FB3EA', '#B583EE', '#F2623F']
const TOP = GRADES.length - 1
const SIZE = 240
const STEPS = 4
const tints = { dan: Object.fromEntries(GRADES.map((color, i) => [i, { color }])) }

const gem = (name: string, outer: string, half: string, inner: string) =>
  drawing(
    SIZE,
    SIZE,
    `<g transform="scale(${SIZE / 100})"><path d="${outer}" fill="#FFFFFF"/><path d="${half}" opacity="0.16"/><path d="${inner}" fill="#10172F" opacity="0.82"/></g>`,
    { name },
  )
const circle = (r: number) => `M50 ${50 - r}A${r} ${r} 0 0 1 50 ${50 + r}A${r} ${r} 0 0 1 50 ${50 - r}Z`
const hexagon = gem('gem', 'M50 3L91 27V73L50 97L9 73V27Z', 'M50 3L91 27V73L50 97Z', 'M50 14L81 32V68L50 86L19 68V32Z')
const ring = gem('gem.round', circle(44), 'M50 6A44 44 0 0 1 50 94Z', circle(35))

const badge = (shape: typeof ring) =>
  bare(
    SIZE,
    SIZE,
    { opaque: false, pivot: MIDDLE, controllers: { roleType: 2, dan: GRADES.length, lv: STEPS } },
    glow(460, { at: 'center', alpha: 0.35, looks: tints }),
    picture('', shape, { looks: tints }),
    ...['human', 'ghost'].map((side, roleType) => icon(side, 104, '#FFF3D0', { at: 'center', y: -6, show: { roleType } })),
  )
const DanIcon = badge(hexagon)
const LevelIcon = badge(ring)

const DanName = bare(
  360,
  104,
  { as: 'label', controllers: { dan: GRADES.length, lv: STEPS } },
  ...rowsOf('star_1').map(({ name, bigID, subID }) => text('', name, { style: 'title', w: 360, align: 'center', show: { dan: bigID, lv: subID } })),
  icon('star', 34, 'accent', { x: 136, y: 64, show: { dan: TOP } }),
  text('title', '', { style: 'number', size: 32, color: 'accent', x: 178, y: 60, w: 120, show: { dan: TOP } }),
)

const DanStar = bare(
  56,
  56,
  {
    pivot: MIDDLE,
    controllers: { colored: 2 },
    transitions: { gain: steps({ lit: stamp(0) }), lost: steps({ lit: [...vanish(0, 0.45), [0.499, { alpha: 0 }], [0.5, { alpha: 1 }]] }) },
  },
  icon('star', 56, theme.night[4]),
  part('lit', { pivot: MIDDLE, show: { colored: 1 } }, icon('star', 56, theme.currency.star.join(' > '))),
)
const PLACES = [1, 2, 3, 4, 5]
const DanStarGroup = bare(
  328,
  56,
  { controllers: { star: 6, max: 6 } },
  ...PLACES.map((i) => use(`s${i}`, DanStar, { x: (i - 1) * 68, show: { max: PLACES.slice(i - 1) } })),
)

/** The new badge and name replace the old ones. */
const replace = (kind: string, at: number, rises: boolean) => ({
  [`old${kind}Icon`]: vanish(at),
  [`old${kind}Name`]: vanish(at),
  [`new${kind}Icon`]: rises ? stamp(at + 0.2) : appear(at + 0.2),
  [`new${kind}Name`]: appear(at + 0.2),
})

const grade = (transitions: Record<string, ReturnType<typeof steps>>) =>
  bare(
    360,
    376,
    { opaque: false, controllers: { roleType: 2 }, transitions },
    ...['old', 'new'].flatMap((age) => [use(`${age}DanIcon`, DanIcon, { x: 60 }), use(`${age}DanName`, DanName, { y: 254 })]),
    use('starGroup', DanStarGroup, { x: 16, y: 316 }),
  )
const DanUpdateCom4Settlement = grade({ up: steps(replace('Dan', 0, true)), down: steps(replace('Dan', 0, false)) })
const DanUpdateCom4SeasonReset = grade({ reset: steps(replace('Dan', 0.4, true), { changeStar: 0.7 }) })

const heading = (words: string) =>
  ['五行者', '审判者'].map((side, roleType) =>
    text('', side + words, { style: 'heading', color: 'dim', x: 440, y: 36, w: 400, align: 'center', show: { roleType } }),
  )
const change = text('lblScore', '', { style: 'number', size: 32, color: 'accent', x: 900, y: 500, w: 140 })
const ok = goOn('btnOK', '确定', { x: 530, y: 620 })
const opening = { '': appear(0), btnOK: appear(0.5) }
const close = steps({ '': vanish() })

const DanSettlementWindow = screen(
  {
    controllers: { roleType: 2, guard: 2 },
    transitions: { init: steps(opening), close, addScore: steps({ lblScore: appear(0.2) }), showScore: steps({ lblScore: appear(0.2) }) },
  },
  page(),
  cover(),
  stage(
    ...heading('段位'),
    use('danCom', DanUpdateCom4Settlement, { x: 460, y: 100 }),
    part(
      'pbScore',
      { as: 'progress', options: { titleType: 'valueAndMax' }, x: 400, y: 508, w: 480, h: 26, transitions: { up: steps({ bar: appear(0) }) } },
      ...trackAndBar(480, 26),
      text('title', '', { style: 'number', size: 18, w: 480, h: 26, align: 'center', outline: true }),
    ),
    change,
    part(
      'guardUI',
      { x: 400, y: 552, show: { guard: 1 } },
      pill({ w: 480, h: 44 }),
      icon('guard', 26, 'good', { x: 18, y: 9 }),
      text('txt', '', { style: 'label', color: 'good', x: 50, y: 8, w: 380, align: 'center' }),
    ),
    ok,
  ),
)

const DanSeasonResetWindow = screen(
  { controllers: { step: 2 }, transitions: { init: steps(opening), reset: steps({ explanation: appear(0.8) }, { playSound: 0.6 }), close } },
  page(),
  cover(),
  stage(
    text('', '新赛季开始了', { style: 'title', x: 340, y: 32, w: 600, align: 'center' }),
    ...Object.entries({ humanDanCom: '五行者', ghostDanCom: '审判者' }).flatMap(([name, side], i) => [
      text('', side, { style: 'heading', color: 'dim', x: 220 + i * 480, y: 104, w: 360, align: 'center' }),
      use(name, DanUpdateCom4SeasonReset, { x: 220 + i * 480, y: 156 }),
    ]),
    text('explanation', '段位已按上个赛季的成绩重新评定', { color: 'dim', x: 340, y: 560, w: 600, align: 'center', show: { step: 1 } }),
    ok,
  ),
)

const LevelName = bare(480, 52, { as: 'label' }, text('title', '', { style: 'title', w: 480, align: 'center' }))
const hidden: Parameters<typeof steps>[0][string] = [[0, { alpha: 0 }]]
const sameLevel = steps({ ...opening, oldLevelIcon: hidden, oldLevelName: hidden, newLevelIcon: appear(0), newLevelName: appear(0), lblScore: appear(0.3) })

const LevelSettlementWindow = screen(
  {
    controllers: { roleType: 2 },
    transitions: {
      up: steps({ ...opening, ...replace('Level', 0.4, true) }),
      down: steps({ ...opening, ...replace('Level', 0.4, false) }),
      upScore: sameLevel,
      scoreSub: sameLevel,
    },
  },
  page(),
  cover(),
  stage(
    ...heading('等级'),
    ...['old', 'new'].flatMap((age) => [use(`${age}LevelIcon`, LevelIcon, { x: 520, y: 140 }), use(`${age}LevelName`, LevelName, { x: 400, y: 410 })]),
    progress('pbScore', { x: 400, y: 508, w: 480, h: 26, title: 'valueAndMax' }),
    change,
    ok,
  ),
)

uiPackage('DanUpdate', {
  DanSettlementWindow,
  DanSeasonResetWindow,
  LevelSettlementWindow,
  DanIcon,
  DanName,
  DanStar,
  DanStarGroup,
  DanUpdateCom4Settlement,
  DanUpdateCom4SeasonReset,
  LevelIcon,
  LevelName,
})
