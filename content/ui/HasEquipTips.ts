/*
 * Asks whether equipment that heroes are using may still be spent as material, and lists those
 * heroes in a row.
 */
import { bare, button, check, dialog, holder, list, part, text, uiPackage } from './kit/index'

const HeadItem = bare(
  96,
  116,
  { on: 'paper' },
  part('headPos', { x: 6, w: 84, h: 84, opaque: false }, holder('box', 84, 84)),
  text('txtlevel', '', { style: 'label', y: 86, w: 96, align: 'center' }),
)

/**
 * The question is one sentence in three texts, with the number between its halves at 230. The
 * camps take pages 1 and 2 of campC, because of i + 1, so page 0 leaves the second half out.
 */
const MainUI = dialog(
  '装备使用中',
  { icon: 'equip', close: false, w: 680, h: 480, controllers: { campC: 3 } },
  text('', '这件装备正被', { x: 96, y: 118 }),
  text('txtHasRole', '', { style: 'number', color: 'accent', x: 230, y: 119, w: 40, align: 'center' }),
  ...['五行者', '审判者'].map((camp, i) => text('', `位${camp}使用，仍要用作材料吗？`, { x: 272, y: 118, show: { campC: i + 1 } })),
  list('headList', 'HeadItem', { x: 40, y: 174, w: 600, h: 116, axis: 'x', gap: 4, align: 'center', select: 'none' }),
  check('btnTips', '今日不再提示', { x: 256, y: 298 }),
  button('btnCancel', '取消', { x: 104, y: 376, w: 220 }),
  button('btnSure', '确定', { style: 'primary', x: 356, y: 376, w: 220 }),
)

uiPackage('HasEquipTips', { MainUI, HeadItem })
