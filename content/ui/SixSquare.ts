/*
 * Builds a dialog for choosing three to six roles: a grid to pick from, a row of slots for the
 * picked ones, and a slider with a button to use them. The controllers "num" and "type" decide
 * which caption and how many slots are seen.
 */
import { bare, button, chosen, dialog, holder, icon, list, markButton, named, slider, stain, text, theme, uiPackage, use } from './kit/index'

const COUNTS = ['3', '4', '5', '6']

const RoleBigItem = bare(
  116,
  140,
  { controllers: { sel: 2 }, on: 'paper' },
  holder('comHead', 96, 96, { x: 10, y: 8 }),
  chosen({ x: 5, y: 3, w: 106, h: 106, show: { sel: 1 } }),
  text('txtName', '', { optional: true, style: 'label', y: 110, w: 116, align: 'center' }),
)
const RoleSmallItem = bare(72, 72, {}, stain({ at: 'fill' }), icon('role', 32, theme.brass[2], { at: 'center' }), holder('comHead', 72, 72))

/**
 * Eight captions, four counts by two camps, share one place, and one shows for each pair of "num"
 * and "type". Slot i shows when the count is above i: slot 3 from "4" on, slot 5 only with "6".
 * Six cells of 116 and five gaps of 6 fill the list's 726 exactly.
 */
const MainUI = dialog(
  '选择角色',
  { icon: 'elementCycle', close: false, w: 860, h: 640, controllers: { num: named(...COUNTS), type: 2 } },
  markButton('btnClose', 'close', { x: 770, y: 18 }),
  stain({ x: 40, y: 112, w: 780, h: 300 }),
  list('lstRole', 'RoleBigItem', { x: 62, y: 120, w: 726, h: 286, columns: 6, gap: 6, select: 'none' }),
  ...COUNTS.flatMap((num) =>
    ['五行者', '审判者'].map((camp, type) =>
      text('', `选择${num}位${camp}\n作为额外属性的候选`, { size: 20, color: 'dim', x: 48, y: 432, w: 260, h: 64, show: { num, type } }),
    ),
  ),
  ...[0, 1, 2, 3, 4, 5].map((i) => use(`comRole${i}`, RoleSmallItem, { x: 338 + 82 * i, y: 428, show: { num: COUNTS.filter((count) => Number(count) > i) } })),
  text('', '使用数量', { x: 48, y: 549 }),
  slider('slCount', { x: 170, y: 534, w: 320 }),
  text('txtCount', '1', { style: 'number', x: 510, y: 550, w: 60, align: 'center' }),
  button('btnUse', '使用', { style: 'primary', x: 600, y: 534, w: 220 }),
)

uiPackage('SixSquare', { MainUI, RoleBigItem, RoleSmallItem })
