/*
 * Builds the report dialog: a list of reasons that can be ticked, a field for further words, and
 * two buttons. The controller content swaps the general prompt on page 0 for txtContent on page 1,
 * in the same place above the list.
 */
import { tickBox } from './kit/controls'
import { bare, button, dialog, input, list, part, stain, text, uiPackage } from './kit/index'

const W = 960
/**
 * Three columns take 852 of the list's 880 units, which leaves 28 for the two gaps.
 */
const ROW = { w: 284, h: 72 }

const ComplainItem = bare(
  ROW.w,
  ROW.h,
  { as: 'check', on: 'paper' },
  ...tickBox('paper'),
  part(
    'txtCom',
    { x: 46, w: ROW.w - 46, h: ROW.h, opaque: false, controllers: { typeC: ['battle', 'lobby'] } },
    text('txtTitle', '', { style: 'label', size: 22, y: 6, w: ROW.w - 46 }),
    text('txtDesc', '', { style: 'hint', y: 38, w: ROW.w - 46 }),
  ),
)

const uiCom = part(
  'uiCom',
  { w: W, h: 620, opaque: false, controllers: { content: 2 } },
  stain({ x: 40, y: 112, w: W - 80, h: 84, show: { content: 1 } }, text('txtContent', '', { size: 20, x: 16, y: 10, w: W - 112, h: 64, shrink: true })),
  text('', '请选择举报原因，我们核实后会尽快处理。', { color: 'dim', x: 40, y: 138, w: W - 80, show: { content: 0 } }),
  list('lstReason', 'ComplainItem', { x: 40, y: 212, w: W - 80, h: 168, columns: 3, select: 'none' }),
  input('txtReason', '补充说明（选填）', { x: 40, y: 392, w: W - 80, h: 112, lines: 3, max: 100, size: 20 }),
  button('btnCancle', '取消', { x: W / 2 - 236, y: 524, w: 220 }),
  button('btnOk', '举报', { style: 'primary', x: W / 2 + 16, y: 524, w: 220 }),
)

const MainUI = dialog('', { icon: 'report', w: W, h: 620 }, uiCom)

uiPackage('Complain', { MainUI, ComplainItem })
