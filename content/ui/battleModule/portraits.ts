/** The players' portraits, and the menu that opens under one. */
import { hudText, plate, roundButton } from '../kit/hud'
import type { Box, Place } from '../kit/index'
import { bare, drawing, face, fade, glow, group, holder, icon, loader, part, picture, progress, steps, text, theme, tile, use } from '../kit/index'
import { box, disc, mark, marks } from '../kit/svg'

const { night, brass, lamp, state, words } = theme
const ELEMENTS = Object.values(theme.element)
const ELEMENT_NAMES = [...'金木水火土']
const ON_ELEMENT = '#24140C'

const SIZE = 72
const FACE = { x: 9, y: 8, w: SIZE, h: SIZE }
const square = (fill: string, stroke: Parameters<typeof box>[6] = {}) => drawing(SIZE, SIZE, box(0, 0, SIZE, SIZE, 13, fill, stroke))
const frame = (line: string, place: Place) => picture('', square('none', { line, width: 3 }), { ...FACE, ...place })
const shade = (alpha: number, place: Place) => picture('', square(night[1]), { ...FACE, alpha, ...place })
const round = (size: number, fill: string, line: string, width = 2) => drawing(size, size, disc(size / 2, size / 2, size / 2, fill, { line, width }))

/** Fades in, stays, and fades out. */
const visit = (seconds: number): Parameters<typeof steps>[0][string] => [
  [0, { alpha: 0 }],
  [0.2, { alpha: 1 }],
  [seconds - 0.3, { alpha: 1 }],
  [seconds, { alpha: 0 }],
]
const TITLE_SECONDS = 3

/** Colours the face for a moment. */
const flash = (color: string) =>
  steps({
    [color]: [
      [0, { alpha: 0.75 }],
      [0.6, { alpha: 0 }],
    ],
  })

// --- what both portraits have

const PAGES = { isMe: ['other', 'me'], dieTime: ['none', 'counting'], paint: ['none', 'painted'], debug: ['none', 'computer', 'takenOver'] }

const faceAndPainting = (place: Place = {}): Box[] => [
  glow(130, { x: -20, y: -21, alpha: 0.45, show: { isMe: 'me' } }, theme.lamp[1], '__iconFx'),
  picture('', square('#353E62 > #1A2142'), FACE),
  holder('__icon', SIZE, SIZE, { ...FACE, ...place }),
  holder('paintIcon', SIZE, SIZE, { ...FACE, show: { paint: 'painted' } }),
]

const frames = (own: string) => [frame(`${brass[1]} > ${brass[3]}`, { show: { isMe: 'other' } }), frame(own, { show: { isMe: 'me' } })]

const overlays = (): Box[] => [
  hudText('dieTxt', '', { ...FACE, optional: true, size: 32, align: 'center', show: { dieTime: 'counting' } }),
  part(
    'voiceCom',
    { x: 60, y: 2, w: 28, h: 28, opaque: false, controllers: { state: ['silent', 'speaking', 'shielded'] } },
    picture('', round(28, night[1], brass[2], 1.5), { show: { state: ['speaking', 'shielded'] } }),
    icon('sound', 18, 'good', { at: 'center', show: { state: 'speaking' } }),
    icon('soundOff', 18, 'danger', { at: 'center', show: { state: 'shielded' } }),
  ),
  part(
    'titleFx',
    { ...FACE, alpha: 0, opaque: false, controllers: { titleCamp: ['all', 'human', 'ghost'] }, transitions: { t0: steps({ '': visit(TITLE_SECONDS) }) } },
    glow(120, { at: 'center', alpha: 0.9, looks: { titleCamp: { ghost: { color: theme.camp.ghost } } } }),
    holder('titleIcon', 60, 60, { at: 'center' }),
  ),
  hudText('', 'AI', { x: 14, y: 52, color: 'good', show: { debug: 'computer' } }),
  hudText('', '托管', { x: 14, y: 52, color: 'accent', show: { debug: 'takenOver' } }),
  holder('stickerLayer', 0, 0, { x: 45, y: 60 }),
]

const NAME: Parameters<typeof hudText>[2] = { x: -14, w: 88, h: 26, align: 'center' }

/** At the start, the title is shown for a moment in place of the name. */
const NameTextCom = bare(
  60,
  26,
  {
    opaque: false,
    transitions: {
      showTitle: steps({ titleTxt: visit(TITLE_SECONDS), nameTxt: visit(TITLE_SECONDS).map(([at, { alpha = 0 }]) => [at, { alpha: 1 - alpha }]) }),
    },
  },
  hudText('nameTxt', '', NAME),
  hudText('titleTxt', '', { ...NAME, color: 'accent', alpha: 0 }),
)

const GhostHeroComp = bare(90, 120, { as: 'button', controllers: PAGES }, ...faceAndPainting(), ...frames('#FFFFFF > #C9D6FA'), ...overlays())

// --- a human's

const BADGE = 32
const SHOWN = { five: ['known', 'out'] }
const byElement = { element: Object.fromEntries(ELEMENTS.map(([, main], i) => [i + 1, { color: main }])) }

const HumanHeroFiveComp = bare(
  BADGE,
  BADGE,
  {
    opaque: false,
    pivot: [0.5, 0.5],
    controllers: { five: ['empty', 'marked', 'known', 'out'], element: ELEMENTS.length + 1, c1: ['none', 'last', 'two', 'three'] },
    transitions: {
      t0: steps({
        '': [
          [0, { scale: 2.2 }],
          [0.5, { scale: 1, ease: 'backOut' }],
        ],
        bgCompMc: visit(1.2),
      }),
    },
  },
  glow(84, { at: 'center', alpha: 0 }, lamp[0], 'bgCompMc'),
  picture('', round(BADGE, night[2], night[5]), { show: { five: ['empty', 'marked'] } }),
  text('', '?', { style: 'label', size: 18, color: 'dim', at: 'center', show: { five: 'empty' } }),
  // An element that is only guessed is shown as an outline.
  picture('', round(BADGE, 'none', '#FFFFFF'), { show: { five: 'marked' }, looks: byElement }),
  picture('bgComp', round(BADGE, '#FFFFFF > #DADADA', night[0], 2.5), { show: SHOWN, looks: byElement }),
  picture('', round(BADGE, 'none', state.down, 2.5), { show: { five: 'known', c1: 'last' } }),
  text('txt', '', { style: 'heading', size: 18, color: ON_ELEMENT, w: BADGE, h: BADGE - 2, align: 'center', looks: { five: { marked: { color: 'main' } } } }),
  picture('', round(BADGE, night[1], night[0]), { alpha: 0.45, show: { five: 'out' } }),
)

const dash = drawing(13, 5, box(0, 0, 13, 5, 2.5, '#FFFFFF'))
/** Behind the dashes, which would be lost on lit ground. */
const dashGround = drawing(54, 11, box(0, 0, 54, 11, 5.5, night[0], { alpha: 0.8 }))
const FALLS = 3
const FALL_COLORS = { ctrlStyleColor: { 1: { color: lamp[2] }, 2: { color: state.down } } }

/** One lit dash for each fall that the player can still survive. */
const falls = Array.from({ length: FALLS }, (_, i) => [
  face(dash, { x: 16 * i }, undefined, night[4]),
  face(dash, { x: 16 * i, show: { hpNum: Array.from({ length: FALLS - i }, (_, used) => used) }, looks: FALL_COLORS }, undefined, brass[1]),
]).flat()

const seat = (fill: string, place: Place) => picture('', drawing(24, 24, box(0, 0, 24, 24, 8, fill)), { x: 9, y: 8, ...place })
const seatNumber = (name: string, color: string, page: string) =>
  text(name, '', { style: 'label', size: 18, color, x: 9, y: 7, w: 24, h: 25, align: 'center', show: { isMe: page } })
const rescue = (label: string, page: string) => hudText('', label, { x: 1, y: 94, w: 88, h: 26, align: 'center', color: 'good', show: { saveType: page } })

const HealFlash = bare(SIZE, SIZE, { opaque: false, transitions: { t0: flash('light') } }, picture('light', square(words.good), { alpha: 0 }))

const HumanHeroComp = bare(
  90,
  120,
  {
    as: 'button',
    controllers: {
      ...PAGES,
      state: ['full', 'hurt', 'downed', 'out', 'ghost'],
      hpNum: FALLS + 1,
      ctrlStyleColor: FALLS + 1,
      like: ['none', 'plain', 'noble'],
      saveType: ['none', 'rescued', 'rescuing', 'beingRescued'],
      addHpEffect: ['none', 'healing'],
    },
    transitions: { t2: steps({ alarm: visit(0.7) }) },
  },
  glow(150, { x: -30, y: -31, alpha: 0 }, state.down, 'alarm'),
  ...faceAndPainting({ show: { state: ['full', 'hurt', 'downed'] }, looks: { state: { downed: { gray: true } } } }),
  shade(0.55, { show: { state: 'downed' } }),
  icon('human', 52, night[5], { x: 19, y: 18, show: { state: 'out' } }),
  picture('', drawing(28, 28, mark(marks.close, 0, 0, 28, words.dim)), { x: 31, y: 30, show: { state: 'out' } }),
  icon('ghost', 48, theme.camp.ghost, { x: 21, y: 20, alpha: 0.5, show: { state: 'ghost' } }),
  part('hurtAnim', { ...FACE, opaque: false, transitions: { t0: flash('light') } }, picture('light', square(state.down), { alpha: 0 })),
  loader('addHpEffect', { ...FACE, url: 'HealFlash', show: { addHpEffect: 'healing' } }),
  ...frames(`${lamp[0]} > ${lamp[1]}`),
  frame(state.down, { show: { state: 'downed' } }),
  frame(night[4], { show: { state: ['out', 'ghost'] } }),
  seat(night[0], { show: { isMe: 'other' } }),
  seat(lamp[1], { show: { isMe: 'me' } }),
  seatNumber('otherIndexTxt', 'main', 'other'),
  seatNumber('meIndexTxt', ON_ELEMENT, 'me'),
  progress('hpProgress', { x: 13, y: 64, w: 48, h: 12, color: 'danger', hidden: true }),
  group('__hpBar', { x: 11, y: 85 }, face(dashGround, { x: -4, y: -3 }), ...falls),
  use('fiveComp', HumanHeroFiveComp, { x: 59, y: 58 }),
  rescue('救起了你', 'rescued'),
  rescue('正在救你', 'rescuing'),
  rescue('救援中', 'beingRescued'),
  loader('likeLoader', { ...FACE, url: 'BattleLikeCom' }),
  ...overlays(),
)

// --- the menu: two columns of buttons

const cell = (i: number) => ({ x: 9 + 64 * (i % 2), y: 8 + 64 * Math.floor(i / 2) })
const WITH_ELEMENTS = { c1: ['all', 'elements'] }
/** On pages without the elements, the other entries move up into the first row. */
const alone = (i: number) => ({ c1: { player: cell(i), ghost: cell(i) } })

const elementEntry = (i: number) =>
  tile(
    `btn${i + 1}`,
    { ...cell(i), w: 64, h: 64, show: WITH_ELEMENTS },
    picture('', round(54, `${ELEMENTS[i][0]} > ${ELEMENTS[i][1]}`, night[0], 2.5), { at: 'center' }),
    text('', ELEMENT_NAMES[i], { style: 'heading', color: ON_ELEMENT, at: 'center', y: -1 }),
  )

const MaskUI = bare(
  146,
  272,
  {
    opaque: false,
    controllers: { c1: ['all', 'player', 'elements', 'unused', 'ghost'], voiceState: ['shield', 'unshield', 'none'] },
    transitions: { t0: fade(0, 1, 0.12), t1: fade(1, 0, 0.12) },
  },
  plate({ w: 146, h: 208, show: WITH_ELEMENTS }),
  ...ELEMENTS.map((_, i) => elementEntry(i)),
  roundButton('btn0', 'profile', { ...cell(5), show: { c1: ['all', 'player', 'ghost'] }, looks: alone(0) }),
  roundButton('btn6', 'soundOff', { ...cell(7), y: 208, show: { voiceState: 'shield' }, looks: alone(1) }),
  roundButton('btn7', 'sound', { ...cell(7), y: 208, show: { voiceState: 'unshield' }, looks: alone(1) }),
)

const BattleHeroIconUI = bare(540, 124, { opaque: false }, use('maskUI', MaskUI, { y: 122, hidden: true }))

export const items = { BattleHeroIconUI, HumanHeroComp, GhostHeroComp, NameTextCom, HumanHeroFiveComp, HealFlash, MaskUI }
