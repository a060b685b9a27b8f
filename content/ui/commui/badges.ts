/** Red dots, grades, titles and the money at the top of a screen. */
import { badgeFace, bare, button, drawing, face, holder, icon, loader, part, picture, pill, redDot, row, rule, text, theme, tile, use } from '../kit/index'

/** A dot, or a number that makes it wider. */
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

/** From the lowest grade on; table rows name them by number. */
const GRADES = ['#7782A8', '#A8754A', '#B9C7EA', '#F4D35E', '#62C97F', '#4FB3EA', '#B583EE', '#F2623F', '#FFCB62', '#FFF3B8', '#FFFFFF']
const names = GRADES.map((_, i) => `${i}`)

const gem = (size: number) =>
  drawing(
    size,
    size,
    `<g transform="scale(${size / 100})"><path d="M50 3L91 27V73L50 97L9 73V27Z" fill="#FFFFFF"/><path d="M50 3L91 27V73L50 97Z" fill="#000000" opacity="0.14"/><path d="M50 15L80 33V67L50 85L20 67V33Z" fill="#10172F" opacity="0.82"/></g>`,
    { name: `gem.${size}` },
  )

const camp = ['human', 'ghost']
/** What a grade badge shows inside; code turns "type" to the camp. */
const gradeSign = (size: number) =>
  bare(
    size,
    size,
    { opaque: false, controllers: { type: camp, danLevel: 6 } },
    ...camp.map((side) => icon(side, Math.round(size * 0.46), '#FFF3D0', { at: 'center', show: { type: side } })),
    ...(size > 60
      ? [text('numTxt', '', { style: 'number', size: Math.round(size * 0.24), at: 'bottom', y: -size * 0.02, w: size, align: 'center', outline: true })]
      : []),
  )
const GradeSign = gradeSign(96)
const GradeSignBig = gradeSign(180)
const GradeSignLittle = gradeSign(48)

function grade(size: number, sign: string) {
  const tints = Object.fromEntries(GRADES.map((color, i) => [i, { color }]))
  return bare(
    size,
    size,
    { opaque: false, controllers: { grade: names, displayType: ['ranked', 'free'] } },
    picture('', gem(size), { looks: { grade: tints } }),
    loader('gradeLoader', { at: 'fill', url: sign, show: { displayType: 'ranked' } }),
    loader('levelLoader', { at: 'fill', url: sign, show: { displayType: 'free' } }),
  )
}
const GradeStar = grade(96, 'GradeSign')

const GradeInfoCom = bare(
  260,
  96,
  { opaque: false, controllers: { state: ['usual', 'top'], align: ['left', 'right'], displayTypeC: ['ranked', 'free'] } },
  use('gradeStar', GradeStar, { looks: { align: { right: { x: 164 } } } }),
  text('nameTxt', '', { style: 'heading', size: 24, x: 108, y: 14, w: 150, looks: { align: { right: { x: 6 } } } }),
  text('numTxt', '', { style: 'label', color: 'accent', x: 136, y: 52, w: 110, show: { state: 'top' }, looks: { align: { right: { x: 34 } } } }),
  icon('star', 22, 'accent', { x: 108, y: 55, show: { state: 'top' }, looks: { align: { right: { x: 6 } } } }),
)

/** The item that stands for a title, and signs for its level. */
const TitleIcon = bare(
  126,
  126,
  { as: 'label', opaque: false },
  use('itemBox', 'ItemBaseBox', { x: 8, y: 8, pivot: [8 / 126, 8 / 126, 1] }),
  text('title', '', { style: 'label', size: 20, color: 'accent', at: 'bottom', y: -8, w: 110, align: 'center', outline: true }),
)
const AchIcon = bare(120, 120, { opaque: false })

/** An activity of the lobby; its picture carries the name. */
const IconCom = tile('', { w: 80, h: 84 }, holder('box', 80, 84), holder('redDotBox', 30, 30, { x: 49, y: -7 }))
/** Ties two activities together. */
const leftIconIconCom = bare(28, 43, { opaque: false }, rule(2, { x: 13, y: 18, h: 25, alpha: 0.7 }))

// Money

const kinds = ['money', 'smoney', 'emoney', 'star', 'stone', 'jingcui'] as const
const coins = (controller: string, size: number, place: { x?: number; at?: 'left' | 'center' }) =>
  kinds.map((kind) => icon(kind, size, theme.currency[kind].join(' > '), { ...place, show: { [controller]: kind } }))

const CurrencyIcon = bare(44, 44, { opaque: false, controllers: { ctrlType: [...kinds] } }, ...coins('ctrlType', 40, { at: 'center' }))

const MoneyItem = button('', '', {
  style: 'bare',
  w: 166,
  h: 64,
  controllers: { moneyType: [...kinds] },
  parts: [
    pill({ at: 'center', w: 166, h: 44 }),
    ...coins('moneyType', 32, { at: 'left', x: 8 }),
    text('title', '', { style: 'label', size: 22, at: 'left', x: 44, w: 82, align: 'right', looks: { button: { disabled: { color: 'dim' } } } }),
    part(
      '',
      { at: 'right', x: -6, w: 30, h: 30, opaque: false, touch: false, show: { button: ['up', 'down'] } },
      picture('', drawing(30, 30, plus(), { name: 'plus.round' })),
    ),
  ],
})

function plus(): string {
  return '<linearGradient id="p" x2="0" y2="1"><stop stop-color="#FFE29A"/><stop offset="1" stop-color="#F39A3C"/></linearGradient><circle cx="15" cy="15" r="15" fill="url(#p)"/><path d="M15 8.5V21.5M8.5 15H21.5" stroke="#4A220A" stroke-width="3" stroke-linecap="round"/>'
}

const MoneyCom = bare(528, 64, { opaque: false }, row({ name: 'grpItem', live: true, gap: 12 }, use('dummyBtn', MoneyItem)))

export const badges = {
  RedDotCom,
  GradeSign,
  GradeSignBig,
  GradeSignLittle,
  GradeStar,
  GradeStarBig: grade(180, 'GradeSignBig'),
  GradeLittleStar: grade(48, 'GradeSignLittle'),
  GradeInfoCom,
  TitleIcon,
  AchIcon,
  IconCom,
  leftIconIconCom,
  CurrencyIcon,
  MoneyItem,
  MoneyCom,
}
