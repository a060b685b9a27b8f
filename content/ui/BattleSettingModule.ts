import { PANEL, SettingCom } from './BattleSettingModule/panel'
import type { Box } from './kit/index'
import {
  area,
  button,
  dialog,
  drawing,
  ELEMENTS,
  face,
  group,
  list,
  part,
  picture,
  rule,
  screen,
  stain,
  steps,
  text,
  theme,
  uiPackage,
  use,
  veil,
} from './kit/index'
import { disc, mark, marks } from './kit/svg'

const SHEET = { w: 1120, h: 620 }
const MARGIN = (SHEET.w - PANEL.w) / 2
/** Below the settings: help on the left, buttons on the right. */
const FOOT = { y: 464, h: 124 }

/** The elements in an order in which each generates, or restrains, the next one. */
const GENERATING = [0, 2, 1, 3, 4]
const RESTRAINING = [0, 1, 4, 2, 3]

const badge = (fill: string, line: string = theme.night[0], width = 2) => drawing(40, 40, disc(20, 20, 20, fill, { line, width }))
const halo = drawing(52, 52, disc(26, 26, 26, 'none', { line: theme.seal[1], width: 3.5 }))
const next = drawing(14, 14, mark(marks.next, 0, 0, 14, theme.ink[2]))
const point = drawing(10, 10, disc(5, 5, 5, theme.seal[1]))

/** An element: lit while it may be the player's, with a ring when it is. */
function cell(name: string, element: number, x: number, y: number): Box {
  const { light, main } = ELEMENTS[element]
  return part(
    name + element,
    { x, y, w: 52, h: 52, touch: false, controllers: { c1: ['open', 'other', 'mine'] } },
    face(badge(`${light} > ${main}`), { at: 'center', show: { c1: ['open', 'mine'] } }),
    face(badge(theme.paper[3], theme.ink[2], 1.5), { at: 'center', alpha: 0.5, show: { c1: 'other' } }),
    face(halo, { at: 'center', show: { c1: 'mine' } }),
    text('txt', '', { style: 'heading', size: 22, color: '#24140C', at: 'center', y: -1, w: 40, align: 'center', looks: { c1: { other: { alpha: 0.35 } } } }),
  )
}

function chain(name: string, words: string, order: number[], y: number): Box[] {
  const x = (i: number) => 68 + i * 64
  return [
    text('', words, { style: 'label', color: 'dim', x: 18, y, w: 44, h: 52 }),
    ...order.map((element, i) => cell(name, element, x(i), y)),
    ...order.slice(1).map((_, i) => face(next, { x: x(i) + 51, y: y + 19 })),
  ]
}

const line = (i: number) => [picture(`point${i}`, point, { x: 404, y: 29 + i * 56 }), text(`txt${i}`, '', { size: 20, x: 424, y: 8 + i * 56, w: 372, h: 52 })]

const help = group(
  'help',
  { x: MARGIN, ...FOOT, w: 808, show: { stateCtrl: ['help', 'newHelp'] } },
  stain({ w: 808, h: FOOT.h }),
  ...chain('sheng', '相生', GENERATING, 8),
  ...chain('ke', '相克', RESTRAINING, 64),
  ...line(0),
  ...line(1),
)

/** Beside the help the buttons stand one above the other, without it in a row in the middle. */
const BUTTON = { w: 208, h: 58, size: 24 }
const beside = SHEET.w - MARGIN - BUTTON.w
const inRow = (x: number) => ({ x: SHEET.w / 2 + x, y: FOOT.y + 40 })
const [left, middle, right] = [inRow(-BUTTON.w - 16), inRow(-BUTTON.w / 2), inRow(16)]

const countdown = text('txtTime', '', {
  style: 'number',
  size: 22,
  color: theme.words.accent,
  at: 'right',
  x: -8,
  w: 44,
  align: 'center',
  show: { button: 'disabled' },
})

const Frame = dialog(
  '设置',
  { icon: 'settings', ...SHEET, controllers: { stateCtrl: ['help', 'newHelp', 'new', 'plain', 'ownRules'] } },
  area('blockTouchArea', { y: 96, w: SHEET.w, h: SHEET.h - 96 }),
  help,
  rule(PANEL.w, { x: MARGIN, y: FOOT.y + 4, show: { stateCtrl: ['new', 'plain', 'ownRules'] } }),
  // A new player is taught the rules by his tutorials.
  button('btnRule', '规则', {
    ...BUTTON,
    x: beside,
    y: FOOT.y,
    icon: 'rules',
    show: { stateCtrl: ['help', 'plain', 'ownRules'] },
    looks: { stateCtrl: { plain: left, ownRules: left } },
  }),
  button('btnExit', '退出对局', {
    ...BUTTON,
    x: beside,
    y: FOOT.y + FOOT.h - BUTTON.h,
    style: 'danger',
    parts: [countdown],
    looks: { stateCtrl: { newHelp: { y: FOOT.y + (FOOT.h - BUTTON.h) / 2 }, new: middle, plain: right, ownRules: right } },
  }),
  button('btnSurrender', '投降', { ...BUTTON, at: 'top-right', x: -110, y: 24, style: 'danger', hidden: true }),
  // Doesn't clip, because tips reach beyond its upper edge.
  list('settingList', 'SettingCom', { x: MARGIN, y: 108, ...PANEL, select: 'none', scroll: false, rows: { settings: '' } }),
)

/** The sheet grows or shrinks about its centre while the veil comes or goes. */
function showing([seconds, ease]: readonly [number, string], [from, to]: number[], scales: number[]) {
  return steps({
    modalLayer: [
      [0, { alpha: from }],
      [seconds, { alpha: to, ease: 'linear' }],
    ],
    frame: [
      [0, { alpha: from, scale: scales[0] }],
      [seconds, { alpha: to, scale: scales[1], ease }],
    ],
  })
}

const UISkin = screen(
  { transitions: { t0: showing(theme.motion.windowIn, [0, 1], [0.92, 1]), t1: showing(theme.motion.windowOut, [1, 0], [1, 0.97]) } },
  button('modalLayer', '', { at: 'fill', w: 1280, h: 720, style: 'bare', parts: [veil(...theme.veil)] }),
  use('frame', Frame, { at: 'center', pivot: [0.5, 0.5] }),
)

uiPackage('BattleSettingModule', { UISkin, Frame, SettingCom })
