/*
 * Builds the dialog for calling team mates, with two choices that open as lists, two ticks and a
 * button to send. A button made by field() and the list made by dropDown() belong together through
 * a common name: content gives contentCombo, contentCom and the controller contentDrop, whose page
 * 1 shows the list.
 */
import { tickBox } from './kit/controls'
import type { Box } from './kit/index'
import { area, bare, button, check, closeMark, dialog, icon, list, part, slip, text, uiPackage, use, veil } from './kit/index'
import { theme } from './kit/theme'

const SHEET = { w: 760, h: 560 }
const FIELD = { x: 180, w: 524 }
/**
 * 8 units narrower than the field on either side: 524 - 16 = 508.
 */
const ROW = { w: FIELD.w - 16, h: 52 }

/** Ticked while the call says how good the sender's equipment is. */
const EquipsCheck = bare(
  FIELD.w,
  ROW.h,
  { as: 'check', on: 'paper', controllers: { roleTypeC: 3 } },
  ...tickBox('paper'),
  text('title', '', { size: 20, at: 'left', x: 46, w: FIELD.w - 46 }),
)

/**
 * Called once for ContentItem and once for StarItem, so the two never share boxes.
 */
const option = () =>
  bare(
    ROW.w,
    ROW.h,
    { as: 'radio', on: 'paper' },
    veil(theme.lamp[1], 0.55, { show: { button: 'selected' } }),
    text('title', '', { at: 'left', x: 16, w: ROW.w - 32 }),
  )

function field(name: string, label: string, y: number): Box[] {
  return [
    text('', label, { style: 'label', color: 'dim', x: 56, y: y + 18 }),
    button(`${name}Combo`, '请选择', { ...FIELD, y, size: 22, parts: [icon('more', 24, theme.brass[1], { at: 'right', x: -20 })] }),
  ]
}

/** Covers the sheet, so that a tap beside the list closes it. */
function dropDown(name: string, listName: string, item: string, y: number): Box {
  // The area comes first so that slip and list lie above it and get their taps before it.
  return part(
    `${name}Com`,
    { ...SHEET, show: { [`${name}Drop`]: 1 } },
    area('', SHEET),
    slip({ ...FIELD, y, h: 236 }),
    list(listName, item, { x: FIELD.x + 8, y: y + 8, w: ROW.w, h: 220, gap: 0, select: 'single' }),
  )
}

/**
 * The lists are added last, to lie above the fields and the send button when open. The lower one
 * ends at 316 + 236 = 552, just inside the sheet of 560.
 */
const MainUI = dialog(
  '召集队友',
  { ...SHEET, icon: 'call', close: false, controllers: { contentDrop: 2, starDrop: 2, typeC: 2, addC: 3 } },
  closeMark(),
  text('labCamp', '', { style: 'heading', x: 56, y: 122, w: 500 }),
  text('labCurCount', '', { style: 'number', color: 'accent', x: 632, y: 122, w: 40, align: 'right' }),
  text('', '/', { style: 'number', x: 676, y: 122 }),
  text('labMaxCount', '', { style: 'number', x: 689, y: 122, w: 32 }),
  ...field('content', '招呼', 176),
  ...field('star', '最低段位', 256),
  text('', '附上段位', { style: 'label', color: 'dim', x: 56, y: 344 }),
  text('', '附上评分', { style: 'label', color: 'dim', x: 56, y: 396 }),
  check('chkMyDan', '我的段位', { x: FIELD.x, y: 332, w: FIELD.w, h: 52 }),
  use('chkFinishDegree', EquipsCheck, { x: FIELD.x, y: 384, link: ['addC', 2] }),
  button('btnSend', '发送召集', { at: 'bottom', y: -40, w: 260, style: 'primary' }),
  dropDown('content', 'lstContent', 'ContentItem', 244),
  dropDown('star', 'lstStar', 'StarItem', 316),
)

uiPackage('Convene', { ContentItem: option(), StarItem: option(), EquipsCheck, MainUI })
