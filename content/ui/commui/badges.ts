/** Red dots, grades, titles and the money at the top of a screen. */
import type { Box } from '../kit/index'
import {
  badgeFace,
  bare,
  button,
  drawing,
  face,
  font,
  holder,
  icon,
  loader,
  named,
  part,
  pill,
  price,
  redDot,
  row,
  rule,
  stone,
  text,
  theme,
  tile,
  use,
} from '../kit/index'
import { LOBBY_ICON, lobbyDot } from '../kit/lobbyIcon'

/** A dot, which gets wider when it shows a number. */
const RedDotCom = bare(
  30,
  30,
  { as: 'label', opaque: false, controllers: { type: ['none', 'dot', 'text'], txtLen: 4 } },
  redDot({ x: 3, y: 3, show: { type: 'dot' } }),
  face(badgeFace, { w: 30, h: 30, show: { type: 'text' }, looks: { txtLen: { 2: { w: 38 }, 3: { w: 48 } } } }),
  text('title', '', {
    style: 'label',
    size: 18,
    color: '#FFF4E4',
    w: 30,
    h: 30,
    align: 'center',
    show: { type: 'text' },
    looks: { txtLen: { 2: { w: 38 }, 3: { w: 48 } } },
  }),
)

// Grades: a stone in the colour of the grade, with the sign of the camp

const LARGEST = 180

/** Drawn in white, to be tinted: a hexagon for the ranked mode, a ring for the free one. */
const gem = (name: string, shapes: string) => drawing(LARGEST, LARGEST, `<g transform="scale(${LARGEST / 100})">${shapes}</g>`, { name, density: 1 })
const SHADE = 'fill="#000000" opacity="0.16"'
const HOLLOW = 'fill="#10172F" opacity="0.82"'
const gems = {
  ranked: {
    art: gem(
      'gem',
      `<path d="M50 3L91 27V73L50 97L9 73V27Z" fill="#FFFFFF"/><path d="M50 3L91 27V73L50 97Z" ${SHADE}/><path d="M50 14L81 32V68L50 86L19 68V32Z" ${HOLLOW}/>`,
    ),
    colors: theme.grade,
  },
  free: {
    art: gem(
      'gem.round',
      `<circle cx="50" cy="50" r="44" fill="#FFFFFF"/><path d="M50 6A44 44 0 0 1 50 94Z" ${SHADE}/><circle cx="50" cy="50" r="35" ${HOLLOW}/>`,
    ),
    colors: theme.freeGrade,
  },
}

const camp = ['human', 'ghost']
const STEPS = [1, 2, 3, 4, 5]

/** What a grade badge shows inside: the sign of the camp, and the step. */
function gradeSign(size: number, mark?: 'number' | 'dots'): Box {
  const dots = STEPS.flatMap((step) =>
    STEPS.slice(0, step).map((dot) => stone(6, '#FFF3D0', { at: 'bottom', x: (dot - (step + 1) / 2) * 7, y: -9, show: { danLevel: step } })),
  )
  // Lists show the usual sign at half its size, so its number is larger and the sign above it smaller.
  const isUsual = mark === 'number' && size < LARGEST
  const [share, lift] = isUsual ? [0.36, 0.12] : mark ? [0.44, 0.03] : [0.54, 0]
  const number = text('numTxt', '', {
    optional: true,
    style: 'number',
    size: Math.round(size * (isUsual ? 0.32 : 0.24)),
    at: 'bottom',
    w: size,
    align: 'center',
    outline: true,
  })
  return bare(
    size,
    size,
    { opaque: false, controllers: { type: camp, danLevel: STEPS.length + 1 } },
    ...camp.map((side) => icon(side, Math.round(size * share), '#FFF3D0', { at: 'center', y: -size * lift, show: { type: side } })),
    ...(mark === 'number' ? [number] : mark ? dots : []),
  )
}
const GradeSign = gradeSign(96, 'number')
const GradeSignBig = gradeSign(LARGEST, 'number')
const GradeSignLittle = gradeSign(48, 'dots')
/** Without a step: beside the grade's name, which tells it, and in the free mode. */
const [GradeSignNamed, GradeSignBigNamed, GradeSignLittleNamed] = [96, LARGEST, 48].map((size) => gradeSign(size))

function grade(size: number, sign: string) {
  const plain = { url: `${sign}Named` }
  return bare(
    size,
    size,
    { opaque: false, controllers: { grade: theme.grade.length, displayType: Object.keys(gems), step: ['shown', 'hidden'] } },
    ...Object.entries(gems).map(([mode, { art, colors }]) =>
      face(art, { w: size, h: size, show: { displayType: mode }, looks: { grade: Object.fromEntries(colors.map((color, i) => [i, { color }])) } }),
    ),
    loader('gradeLoader', { at: 'fill', url: sign, looks: { step: { hidden: plain } }, show: { displayType: 'ranked' } }),
    loader('levelLoader', { at: 'fill', ...plain, show: { displayType: 'free' } }),
  )
}
const GradeStar = grade(96, 'GradeSign')

/** One line: the sign, the grade's name, and the stars where they are counted. */
const GradeInfoCom = bare(
  260,
  48,
  { opaque: false, controllers: { state: ['usual', 'top'], align: ['above', 'middle'], displayTypeC: ['ranked', 'free'] } },
  use('gradeStar', GradeStar, { scale: 0.5, pages: { step: 'hidden' } }),
  row(
    { live: true, x: 58, y: 3, gap: 8 },
    text('nameTxt', '', { style: 'label', size: 30 }),
    icon('star', 26, 'accent', { show: { align: 'above' } }),
    text('numTxt', '', { style: 'label', size: 30, color: 'accent', show: { align: 'above' } }),
  ),
)

/** The medal of a title's item, with marks for the title's level. */
const TitleIcon = bare(
  126,
  126,
  { as: 'label', opaque: false, controllers: { worn: ['no', 'yes'] } },
  use('itemBox', 'ItemBaseBoxIconOnly', { x: -5, y: -5, scale: 1.24, pivot: [8 / 126, 8 / 126, 1], show: { worn: 'yes' } }),
  text('title', '', { font: 'ui://commui/TitleMarksFnt', size: 28, color: '#FFFFFF', x: 19, y: 98, w: 126, h: 38, align: 'center', scale: 0.7 }),
)
const AchIcon = bare(120, 120, { opaque: false })

/** An activity of the lobby; its picture carries the name. */
const IconCom = tile('', LOBBY_ICON, holder('box', LOBBY_ICON.w, LOBBY_ICON.h), lobbyDot())
/** A line that connects two activities. Little of it shows between a name and the next icon, so it is faint. */
const leftIconIconCom = bare(28, 43, { opaque: false }, rule(2, { x: 13, y: 35, h: 8, alpha: 0.25 }))

// Money

/** Of money, by the pages of the controllers that choose one. */
export const kinds = ['money', 'smoney', 'emoney', 'star', 'stone', 'jingcui'] as const
const coins = (controller: string, size: number, place: { x?: number; at?: 'left' | 'fill' }) =>
  kinds.map((kind) => icon(kind, size, theme.currency[kind].join(' > '), { ...place, show: { [controller]: kind } }))

const CurrencyIcon = bare(44, 44, { opaque: false, controllers: { ctrlType: named(...kinds) } }, ...coins('ctrlType', 44, { at: 'fill' }))

const MoneyItem = button('', '', {
  style: 'bare',
  w: 166,
  h: 64,
  controllers: { moneyType: named(...kinds) },
  parts: [
    pill({ at: 'center', w: 166, h: 44 }),
    ...coins('moneyType', 32, { at: 'left', x: 8 }),
    text('title', '', { style: 'label', size: 22, at: 'left', x: 44, w: 82, align: 'right', looks: { button: { disabled: { color: 'dim' } } } }),
    part(
      '',
      { at: 'right', x: -6, w: 30, h: 30, opaque: false, touch: false, show: { button: ['up', 'down'] } },
      face(drawing(30, 30, plus(), { name: 'plus.round' })),
    ),
  ],
})

function plus(): string {
  return '<linearGradient id="p" x2="0" y2="1"><stop stop-color="#FFE29A"/><stop offset="1" stop-color="#F39A3C"/></linearGradient><circle cx="15" cy="15" r="15" fill="url(#p)"/><path d="M15 8.5V21.5M8.5 15H21.5" stroke="#4A220A" stroke-width="3" stroke-linecap="round"/>'
}

const MoneyCom = bare(528, 64, { opaque: false }, row({ name: 'grpItem', live: true, at: 'right', gap: 12 }, use('dummyBtn', MoneyItem)))

export const badges = {
  RedDotCom,
  GradeSign,
  GradeSignBig,
  GradeSignLittle,
  GradeSignNamed,
  GradeSignBigNamed,
  GradeSignLittleNamed,
  GradeStar,
  GradeStarBig: grade(180, 'GradeSignBig'),
  GradeLittleStar: grade(48, 'GradeSignLittle'),
  GradeInfoCom,
  TitleIcon,
  TitleMarksFnt: font({ 1: '●', 2: '◆', 3: '★' }, 28, theme.lamp[1], theme.night[0]),
  AchIcon,
  IconCom,
  leftIconIconCom,
  CurrencyIcon,
  MoneyItem,
  MoneyCom,
  PriceCom: price(),
}
