/** For those who follow another hero: the row of heroes, and the panel of an eliminated player. */
import { hudDisc, hudText, hudWell, plate } from '../kit/hud'
import type { Place } from '../kit/index'
import { bare, button, drawing, ELEMENTS, face, fade, glow, holder, icon, part, picture, rule, steps, text, theme, use } from '../kit/index'
import { pivotFor } from '../kit/notices'
import { box, disc, path } from '../kit/svg'

const { night, brass, lamp, camp } = theme
/**
 * The radio button, masks, rings and portrait places all take this size, so they cover each other
 * exactly.
 */
const SIZE = 59
const R = SIZE / 2
/**
 * Joins the middles of the four sides, clockwise from the top: 29.5, 0, then 59, 29.5, then 29.5,
 * 59, then 0, 29.5.
 */
const RHOMBUS = `M${R} 0L${SIZE} ${R}L${R} ${SIZE}L0 ${R}Z`

const shape = (markup: string) => drawing(SIZE, SIZE, markup)
/**
 * One pixel smaller in radius than the ring made by circle(), so 28.5 against 29.5.
 */
const AliveMaskCircle = shape(disc(R, R, R - 1, '#FFFFFF'))
const AliveMaskRhombus = shape(path(RHOMBUS, '#FFFFFF'))

/**
 * ctrlCamp chooses between circle and rhombus, while ctrlType colours the seat and its number for
 * the player's own hero. They are separate controllers, so both must be set to matching pages.
 */
const HUMANS = { ctrlCamp: 'human' }
const GHOSTS = { ctrlCamp: 'ghost' }
/**
 * AliveInfo does not declare the controller 'button' itself; it comes with being a radio button.
 */
const CHOSEN = { button: 'selected' }
const circle = (color: string, width: number) => shape(disc(R, R, R, 'none', { line: color, width }))
const rhombus = (color: string, width: number) => shape(path(RHOMBUS, 'none', { line: color, width }))
/**
 * The scale works around the middle, so a smaller portrait stays centred. For ghosts it is 59 /
 * 84, about 0.7, which brings a portrait of 84 down to 59.
 */
const portraitPlace = (name: string, scale = 1) => part(name, { w: SIZE, h: SIZE, opaque: false }, holder('box', SIZE, SIZE, { scale, pivot: [0.5, 0.5] }))
/** Of the portraits, which code fits into the circles only. */
const PORTRAIT = 84
const seat = (color: string, place: Place) => face(drawing(24, 24, disc(12, 12, 12, color, { line: night[0], width: 1.5 })), { x: -4, y: -4, ...place })
/**
 * The place is spread last, so a caller can replace the position as well as add pages.
 */
const number = (name: string, color: string, place: Place) =>
  text(name, '', { style: 'label', size: 18, color, x: -4, y: -5, w: 24, h: 25, align: 'center', ...place })

/**
 * A click does not select the hero by itself, because changeStateOnClick is off; the selection has
 * to be set from outside. The thicker lamp ring is drawn over the camp's ring and both stay
 * visible to their page, so the order must be kept. Two number texts exist for the same reason as
 * two seats: light on dark for others, dark on bright for the player's own.
 */
const AliveInfo = bare(
  SIZE,
  SIZE,
  {
    as: 'radio',
    options: { changeStateOnClick: false },
    controllers: { ctrlType: ['human', 'ownHuman', 'ghost', 'ownGhost'], ctrlCamp: ['human', 'ghost'] },
  },
  glow(110, { at: 'center', alpha: 0.7, show: CHOSEN }),
  face(shape(disc(R, R, R, night[2])), { show: HUMANS }),
  portraitPlace('iconContainer'),
  portraitPlace('iconContainerGhost', SIZE / PORTRAIT),
  face(circle(brass[2], 2.5), { show: HUMANS }),
  face(rhombus(camp.ghost, 2.5), { show: GHOSTS }),
  face(circle(lamp[1], 4), { show: { ...HUMANS, ...CHOSEN } }),
  face(rhombus(lamp[1], 4), { show: { ...GHOSTS, ...CHOSEN } }),
  seat(night[1], { show: { ctrlType: ['human', 'ghost'] } }),
  seat(lamp[1], { show: { ctrlType: ['ownHuman', 'ownGhost'] } }),
  number('txtNumW', 'main', { show: { ctrlType: ['human', 'ghost'] } }),
  number('txtNumB', theme.ink[0], { show: { ctrlType: ['ownHuman', 'ownGhost'] } }),
  picture('bgBattleRankTitle', drawing(82, 22, box(0, 0, 82, 22, 8, night[0], { alpha: 0.85 })), { at: 'top', y: 54, hidden: true }),
  text('txtBattleRankTitle', '', { style: 'hint', color: 'accent', at: 'top', y: 52, w: 78, h: 26, align: 'center' }),
)

/**
 * Shared by the plate and the text on it, so that they stay aligned. The text is written for
 * 'watching', and the page 'downed' replaces it.
 */
const HINT: Place = { at: 'top', y: -44, w: 250, h: 26 }

/** The portraits hang on a string. The code sets the length of the string and of the bar. */
const WatchTargetSwitch = bare(
  0,
  0,
  {
    opaque: false,
    controllers: { ctrlType: ['humans', 'ghosts'], ctrlTips: ['downed', 'watching'] },
    transitions: { appear: fade(0, 1, 0.2), disappear: fade(1, 0, 0.2) },
  },
  rule(320, { x: 38, y: 14, h: 3, alpha: 0.9, show: { ctrlType: 'humans' } }, 'bg'),
  rule(320, { x: 38, y: 14, h: 3, alpha: 0.5, show: { ctrlType: 'ghosts' }, follow: { bg: 'width' } }, 'ghostBg'),
  holder('aliveInfoContainer', 0, 0),
  part('bgTips', { ...HINT, opaque: false }, plate({ at: 'fill' })),
  text('imgTips', '点击头像，切换视角', { ...HINT, style: 'hint', align: 'center', looks: { ctrlTips: { downed: { text: '点击头像，观看队友' } } } }),
)

// --- the followed player's bag

const BattleAudienceBagKey = bare(
  64,
  64,
  {},
  hudWell(64),
  part(
    'key',
    { w: 64, h: 64, controllers: { c1: ELEMENTS.length + 1 } },
    ...ELEMENTS.map(({ id, light, main }) => icon('key', 40, `${light} > ${main}`, { at: 'center', show: { c1: id } })),
  ),
)

/**
 * The small disc depends on c1, but the number does not: it shows whatever text it holds, so it
 * has to be empty for a single item.
 */
const BattleAudienceBagItem = bare(
  72,
  72,
  { controllers: { c1: ['single', 'counted'] } },
  hudDisc(72),
  holder('box', 48, 48, { x: 12, y: 12 }),
  hudDisc(28, 'night', { x: 46, y: 46, show: { c1: 'counted' } }),
  hudText('numTxt', '', { x: 46, y: 46, w: 28, h: 27, align: 'center' }),
)

/**
 * Items are numbered from the right: item0 stands at 240, item1 at 160 and item3 at 0, so a bag
 * that fills in order grows leftwards from the screen's edge. The keys run the other way, key0 at
 * 164 and key1 at 244, and are seen on the page 'human' alone. The items have no such condition.
 */
const BattleAudienceBagUI = bare(
  312,
  148,
  { opaque: false, controllers: { ctrlType: ['none', 'human', 'ghost'] } },
  ...[0, 1].map((i) => use(`key${i}`, BattleAudienceBagKey, { x: 164 + 80 * i, show: { ctrlType: 'human' } })),
  ...[0, 1, 2, 3].map((i) => use(`item${i}`, BattleAudienceBagItem, { x: 240 - 80 * i, y: 76 })),
)

// --- an eliminated player

/** Fades in, and is gone after three seconds. */
const passing = steps({
  '': [
    [0, { alpha: 0 }],
    [0.25, { alpha: 1 }],
    [2.7, { alpha: 1 }],
    [3, { alpha: 0 }],
  ],
})
/**
 * The parts that belong to an eliminated player all use this condition.
 */
const OUT = { c1: 'eliminated' }

/**
 * Nothing is shown on 'afterDebug', since the parts belong either to 'eliminated' or, in the case
 * of the bag, to 'debug'. Both messages use the same three-second passing, but remainComp plays it
 * by itself through auto, while the t0 of mc has to be started.
 */
const audienceUI = bare(
  1280,
  720,
  { opaque: false, controllers: { c1: ['afterDebug', 'eliminated', 'debug'] } },
  part(
    'mc',
    { at: 'center', y: -104, w: 440, h: 132, opaque: false, show: OUT, transitions: { t0: passing } },
    plate({ at: 'fill' }),
    text('', '你的灯熄灭了', { style: 'title', at: 'top', y: 24 }),
    text('', '全队获胜，你将一同获胜', { style: 'hint', size: 20, at: 'top', y: 80 }),
  ),
  // Code puts it among the tasks and the news. It stands further below, above the button for leaving.
  part(
    'remainComp',
    { ...pivotFor([16, 350], [16, 590], 300, 32), x: 16, y: 350, w: 300, h: 32, opaque: false, show: OUT, transitions: { t0: passing }, auto: ['t0'] },
    hudText('txt', '', { w: 300, h: 32, size: 20, color: 'accent' }),
  ),
  // The upper one goes with the last teammate.
  ...['btnExit1', 'btnExit2'].map((name) => button(name, '离开', { at: 'bottom-left', x: 16, y: -28, w: 152, icon: 'exit', show: OUT })),
  use('bag', BattleAudienceBagUI, { optional: true, at: 'bottom-right', x: -96, y: -24, show: { c1: 'debug' } }),
)

export const items = {
  WatchTargetSwitch,
  AliveInfo,
  AliveMaskCircle,
  AliveMaskRhombus,
  audienceUI,
  BattleAudienceBagUI,
  BattleAudienceBagKey,
  BattleAudienceBagItem,
}
