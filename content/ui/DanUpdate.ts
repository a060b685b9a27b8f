/*
 * Draws the badges, names and stars of ranks and levels, and the windows that show them changing
 * after a battle or at a new season. A badge is white artwork tinted by grade, with lights for the
 * steps. Each change lays an old and a new badge on the same spot and lets timed transitions fade
 * one out and bring the other in. The windows can be shown again, so their transitions also put
 * back whatever an earlier one left visible.
 */
import { rowsOf } from '#content/tables/rowsOf'
import type { Box, Place } from './kit/index'
import { bare, brush, drawing, face, glow, icon, page, part, pill, progress, screen, steps, stone, text, theme, uiPackage, use } from './kit/index'
import type { Steps } from './kit/motion'
import { MOONLIGHT } from './kit/people'
import { appear, cover, goOn, MIDDLE, stage, stamp, vanish } from './kit/results'
import type { Motion } from './kit/types'

/**
 * The last page of dan, whose name carries a star count instead of steps.
 */
const TOP = theme.grade.length - 1
const SIZE = 240
/** Steps within a grade, and places for its stars. */
const STEPS = [1, 2, 3, 4, 5]

/** Cut in facets around the middle, each darker by its share; the dark plate in it holds the side's sign. */
const gem = (name: string, facets: Record<string, number>, plate: string) => {
  // These paths have no fill, so they are black by SVG's default and the opacity is how much they
  // darken the white below. A shade of 0 leaves the facet at its brightest.
  const cuts = Object.entries(facets).map(([path, shade]) => `<path d="${path}" opacity="${shade}"/>`)
  // All facets joined make one white shape, so the outline needs no path of its own.
  const outline = Object.keys(facets).join('')
  const markup = `<path d="${outline}" fill="#FFFFFF"/>${cuts.join('')}<path d="${plate}" fill="#10172F" opacity="0.85"/><path d="${plate}" fill="none" stroke="#FFFFFF" stroke-width="1.2" opacity="0.7"/>`
  // The paths are written in a 100 by 100 square and enlarged 2.4 times.
  return drawing(SIZE, SIZE, `<g transform="scale(${SIZE / 100})">${markup}</g>`, { name })
}
const hexagon = gem(
  'gem',
  {
    'M50 50L9 27L50 3Z': 0,
    'M50 50L50 3L91 27Z': 0.1,
    'M50 50L91 27V73Z': 0.24,
    'M50 50L91 73L50 97Z': 0.38,
    'M50 50L50 97L9 73Z': 0.28,
    'M50 50L9 73V27Z': 0.12,
  },
  'M50 14L81 32V68L50 86L19 68V32Z',
)
/**
 * Four quarter circles of radius 44 around a plate of radius 35.
 */
const ring = gem(
  'gem.round',
  { 'M50 50H6A44 44 0 0 1 50 6Z': 0, 'M50 50V6A44 44 0 0 1 94 50Z': 0.12, 'M50 50H94A44 44 0 0 1 50 94Z': 0.34, 'M50 50V94A44 44 0 0 1 6 50Z': 0.2 },
  'M50 15A35 35 0 0 1 50 85A35 35 0 0 1 50 15Z',
)

const MOON = 336
/**
 * The outermost ring reaches 163 + 2.5 = 165.5 from the middle, just inside the drawing's 168. Its
 * dash and gap add up to 21.34, which goes 48 times into the circumference of about 1024, so the
 * marks close evenly. A new radius needs a new gap.
 */
const moonRing = (r: number, width: number, opacity: number, dashes = '') =>
  `<circle cx="${MOON / 2}" cy="${MOON / 2}" r="${r}" fill="none" stroke="#FFFFFF" stroke-width="${width}" stroke-dasharray="${dashes}" opacity="${opacity}"/>`
const moon = drawing(
  MOON,
  MOON,
  `<circle cx="${MOON / 2}" cy="${MOON / 2}" r="146" fill="#FFFFFF" opacity="0.1"/>${moonRing(146, 2, 0.4)}${moonRing(155, 1.5, 0.22)}${moonRing(163, 5, 0.3, '2 19.34')}`,
  { name: 'gem.moon', density: 1 },
)

/** Lights for the steps within these grades. */
const stepMarks = (grades: number[], steps: number, gap: number) =>
  STEPS.slice(0, steps).flatMap((step) => {
    // Centres the row whatever its length. Three steps with a gap of 28 stand at x 85, 113 and
    // 141; five with a gap of 22 run from 69 to 157.
    const place = { x: SIZE / 2 - 7 + (step - (steps + 1) / 2) * gap, y: 170 }
    const show = { dan: grades }
    // The dark stone is always there in these grades and the lit one covers it from its own step
    // upwards: step 2 is lit on lv pages 2 to 5, and lv 0 lights none.
    return [stone(14, theme.night[4], { ...place, show }), stone(14, theme.lamp[1], { ...place, show: { ...show, lv: STEPS.slice(step - 1) } })]
  })
// The last grade has no steps, and the free mode's first one has more than the others.
const [FIRST = 1, ...OTHERS] = theme.grade.map((_, grade) => grade).slice(1, TOP)
const gradeMarks = stepMarks([FIRST, ...OTHERS], 3, 28)
const levelMarks = [...stepMarks([FIRST], 5, 22), ...stepMarks(OTHERS, 3, 28)]

/**
 * Shared by both badges. The colours are indexed by dan page, so their order must be that of the
 * grades. lv has one page more than there are steps, for a grade with none reached.
 */
const badge = (shape: typeof ring, colors: readonly string[], marks: typeof gradeMarks) => {
  const tints = { dan: Object.fromEntries(colors.map((color, i) => [i, { color }])) }
  return bare(
    SIZE,
    SIZE,
    { opaque: false, pivot: MIDDLE, controllers: { roleType: 2, dan: theme.grade.length, lv: STEPS.length + 1 } },
    glow(560, { at: 'center', alpha: 0.4, looks: tints }),
    face(moon, { at: 'center', looks: tints }),
    face(shape, { looks: tints }),
    ...['human', 'ghost'].map((side, roleType) => icon(side, 96, '#FFF3D0', { at: 'center', y: -14, show: { roleType } })),
    ...marks,
  )
}
const DanIcon = badge(hexagon, theme.grade, gradeMarks)
const LevelIcon = badge(ring, theme.freeGrade, levelMarks)

/**
 * Draws every row's name on the same spot and shows the one whose bigID and subID match dan and
 * lv. In the last grade the title adds a number beside a star.
 */
const DanName = bare(
  360,
  104,
  { as: 'label', controllers: { dan: theme.grade.length, lv: STEPS.length + 1 } },
  ...rowsOf('star_1').map(({ name, bigID, subID }) => text('', name, { style: 'title', w: 360, align: 'center', show: { dan: bigID, lv: subID } })),
  icon('star', 34, 'accent', { x: 136, y: 64, show: { dan: TOP } }),
  text('title', '', { style: 'number', size: 32, color: 'accent', x: 178, y: 60, w: 120, show: { dan: TOP } }),
)

/** The client lights the star after this many seconds. */
const GAINED = 0.45
const litStar = () => icon('star', 56, theme.currency.star.join(' > '))
/**
 * The star stamped in by gain belongs to page 0, so it drops out at 0.45, when the client's switch
 * to page 1 shows the lit one in its place. In lost, the lit star fades and is made opaque again
 * at 0.5 for its next use; colored has to be 0 by then, or the star would reappear.
 */
const DanStar = bare(
  56,
  56,
  {
    pivot: MIDDLE,
    controllers: { colored: 2 },
    transitions: {
      gain: steps({ gained: [...stamp(0), [GAINED - 0.001, { alpha: 1 }], [GAINED, { alpha: 0 }]] }),
      lost: steps({ lit: [...vanish(0, 0.45), [0.499, { alpha: 0 }], [0.5, { alpha: 1 }]] }),
    },
  },
  icon('star', 56, theme.night[4]),
  part('gained', { pivot: MIDDLE, alpha: 0, show: { colored: 0 } }, litStar()),
  part('lit', { pivot: MIDDLE, show: { colored: 1 } }, litStar()),
)
/**
 * max is the number of places: star 3 shows on pages 3 to 5, so page 3 has three stars. The width
 * is four steps of 68 plus one star of 56.
 */
const DanStarGroup = bare(
  328,
  56,
  { controllers: { star: 6, max: 6 } },
  ...STEPS.map((i) => use(`s${i}`, DanStar, { x: (i - 1) * 68, show: { max: STEPS.slice(i - 1) } })),
)

/** The new badge and name replace the old ones. */
const replace = (kind: string, at: number, rises: boolean) => ({
  [`old${kind}Icon`]: vanish(at),
  [`old${kind}Name`]: vanish(at),
  [`new${kind}Icon`]: rises ? stamp(at + 0.2) : appear(at + 0.2),
  [`new${kind}Name`]: appear(at + 0.2),
})

/** Large letters on both sides of a badge, w wide: the grade has risen or fallen. */
const verdicts = (w: number, place: Place, words: Record<string, [left: string, right: string, ink?: typeof COLD]>) =>
  Object.entries(words).map(([name, [left, right, ink]]) =>
    part(
      name,
      { ...place, w, h: 164, alpha: 0, opaque: false, touch: false, pivot: MIDDLE },
      brush(left, 132, {}, ink?.[0], ink?.[1]),
      brush(right, 132, { at: 'top-right' }, ink?.[0], ink?.[1]),
    ),
  )
/**
 * The colours of a falling verdict. Rising ones pass no ink and leave brush to its defaults.
 */
const COLD: [edge: string, light: string[]] = ['#1B2350', MOONLIGHT]
/**
 * Set at time 0, this clears a part that an earlier transition may have left visible.
 */
const unseen: Steps = [[0, { alpha: 0 }]]
const seen: Steps = [[0, { alpha: 1 }]]
/** As before the first change, which the window may have shown already. */
const unchanged = (...grades: string[]) =>
  Object.fromEntries(
    grades.flatMap((name) =>
      ['Icon', 'Name'].flatMap((kind) => [
        [`${name}/oldDan${kind}`, seen],
        [`${name}/newDan${kind}`, unseen],
      ]),
    ),
  )
/**
 * Both pairs name both verdicts, so playing one also hides the other.
 */
const rising = { risen: stamp(0.3), fallen: unseen }
const falling = { risen: unseen, fallen: appear(0.3, 0.5) }

const WIDE = 860
/**
 * Centres a 360 wide column: at 860 it starts at 250, with the 240 wide badge 60 further in. The
 * old badge starts visible and the new one hidden. Extra boxes come first and so lie beneath the
 * badges.
 */
const grade = (w: number, transitions: Record<string, ReturnType<typeof steps>>, ...more: Box[]) => {
  const x = (w - 360) / 2
  return bare(
    w,
    406,
    { opaque: false, controllers: { roleType: 2 }, transitions },
    ...more,
    ...Object.entries({ old: 1, new: 0 }).flatMap(([age, alpha]) => [
      use(`${age}DanIcon`, DanIcon, { x: x + 60, alpha }),
      use(`${age}DanName`, DanName, { x, y: 290, alpha }),
    ]),
    use('starGroup', DanStarGroup, { x: x + 16, y: 346 }),
  )
}
/**
 * The old badge starts to go at 0, the new one comes at 0.2 and the verdict at 0.3. A rise stamps
 * them in, while a fall only lets them appear.
 */
const DanUpdateCom4Settlement = grade(
  WIDE,
  { up: steps({ ...replace('Dan', 0, true), ...rising }), down: steps({ ...replace('Dan', 0, false), ...falling }) },
  ...verdicts(WIDE, { y: 38 }, { risen: ['晋', '级'], fallen: ['降', '级', COLD] }),
)
/**
 * At 360 the column fills the whole width, without verdicts. The old badge goes at 0.4, the new
 * one comes at 0.6, and changeStar is marked at 0.7.
 */
const DanUpdateCom4SeasonReset = grade(360, { reset: steps(replace('Dan', 0.4, true), { changeStar: 0.7 }) })

const heading = (words: string) =>
  ['五行者', '审判者'].map((side, roleType) =>
    text('', side + words, { style: 'heading', color: 'dim', x: 440, y: 16, w: 400, align: 'center', show: { roleType } }),
  )
const scoreBar = (transitions?: Record<string, Motion>) => progress('pbScore', { x: 400, y: 508, w: 480, h: 26, title: 'valueAndMax', transitions })
/**
 * This one box serves both settlement windows, and ok below serves all three, so an edit moves
 * them everywhere.
 */
const change = text('lblScore', '', { style: 'number', size: 32, color: 'accent', x: 900, y: 500, w: 140 })
const ok = goOn('btnOK', '确定', { x: 530, y: 620 })
const opening = { '': appear(0), btnOK: appear(0.5) }
/**
 * The colour is set at time 0, before the number comes in, so the colour of an earlier result does
 * not show.
 */
const counted = (isGain: boolean, at: number): Steps => [...appear(at), [0, { color: isGain ? theme.words.accent : theme.words.danger }]]
const close = steps({ '': vanish() })

/**
 * A slash reaches a part inside a component: danCom/risen is the verdict within danCom. The init
 * transition resets these, while the change itself is played by danCom's own up or down.
 */
const DanSettlementWindow = screen(
  {
    controllers: { roleType: 2, guard: 2 },
    transitions: {
      // The window may still show the last battle's verdict.
      init: steps({ ...opening, ...unchanged('danCom'), 'danCom/risen': unseen, 'danCom/fallen': unseen }),
      close,
      addScore: steps({ lblScore: counted(true, 0.2) }),
      showScore: steps({ lblScore: counted(false, 0.2) }),
    },
  },
  page(),
  cover(),
  stage(
    ...heading('段位'),
    use('danCom', DanUpdateCom4Settlement, { x: 640 - WIDE / 2, y: 98 }),
    scoreBar({ up: steps({ bar: appear(0) }) }),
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

/**
 * The two sides stand at 220 and 700, each 360 wide. The sound at 0.6 falls together with the new
 * badges if all the resets start at once, and the explanation follows at 0.8. It also needs step 1
 * to be visible.
 */
const DanSeasonResetWindow = screen(
  {
    controllers: { step: 2 },
    transitions: {
      init: steps({ ...opening, ...unchanged('humanDanCom', 'ghostDanCom') }),
      reset: steps({ explanation: appear(0.8) }, { playSound: 0.6 }),
      close,
    },
  },
  page(),
  cover(),
  stage(
    text('', '新赛季开始了', { style: 'title', x: 340, y: 8, w: 600, align: 'center' }),
    ...Object.entries({ humanDanCom: '五行者', ghostDanCom: '审判者' }).flatMap(([name, side], i) => [
      text('', side, { style: 'heading', color: 'dim', x: 220 + i * 480, y: 66, w: 360, align: 'center' }),
      use(name, DanUpdateCom4SeasonReset, { x: 220 + i * 480, y: 148 }),
    ]),
    text('explanation', '段位已按上个赛季的成绩重新评定', { color: 'dim', x: 340, y: 566, w: 600, align: 'center', show: { step: 1 } }),
    ok,
  ),
)

/**
 * Each side writes to its own text, title on page 0 and title1 on page 1.
 */
const LevelName = bare(
  480,
  52,
  { as: 'label', controllers: { roleType: 2 } },
  ...['title', 'title1'].map((name, roleType) => text(name, '', { style: 'title', w: 480, align: 'center', show: { roleType } })),
)
/**
 * For a score that changed without a new level: only the new badge is used, and the old one and
 * both verdicts are kept hidden.
 */
const sameLevel = (isGain: boolean) =>
  steps({
    ...opening,
    oldLevelIcon: unseen,
    oldLevelName: unseen,
    newLevelIcon: appear(0),
    newLevelName: appear(0),
    risen: unseen,
    fallen: unseen,
    lblScore: counted(isGain, 0.3),
  })
/** The verdict follows the new badge. */
const later = (moments: Steps): Steps => moments.map(([at, look]) => [at && at + 0.4, look])

/**
 * There is no init here, so each of the four transitions sets the badges, verdicts and score
 * itself. A verdict's first moment moves from 0.3 to 0.7, after the new badge at 0.6, while a
 * moment at 0 stays at 0 and keeps the other settings from the start.
 */
const LevelSettlementWindow = screen(
  {
    controllers: { roleType: 2 },
    transitions: {
      up: steps({ ...opening, ...replace('Level', 0.4, true), risen: later(rising.risen), fallen: unseen, lblScore: counted(true, 0.3) }),
      down: steps({ ...opening, ...replace('Level', 0.4, false), risen: unseen, fallen: later(falling.fallen), lblScore: counted(false, 0.3) }),
      upScore: sameLevel(true),
      scoreSub: sameLevel(false),
    },
  },
  page(),
  cover(),
  stage(
    ...heading('等级'),
    ...verdicts(WIDE, { x: 640 - WIDE / 2, y: 150 }, { risen: ['升', '级'], fallen: ['降', '级', COLD] }),
    ...['old', 'new'].flatMap((age) => [use(`${age}LevelIcon`, LevelIcon, { x: 520, y: 112 }), use(`${age}LevelName`, LevelName, { x: 400, y: 418 })]),
    scoreBar(),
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
