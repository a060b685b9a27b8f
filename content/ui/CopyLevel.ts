/*
 * Lays out the window that copies a level from one role to another, with the same slot tile
 * standing for the source and the target. Controllers decide what is seen: each slot has its own
 * empty pages, and the window's ready page lights the glow. The t1 transition then carries a spark
 * from the first slot to the second.
 */
import { button, glow, holder, icon, panel, paper, part, pop, screen, sheetHead, steps, text, theme, tile, uiPackage, use } from './kit/index'
import { levelFont, levelText } from './kit/roles'

/**
 * Page 0 of empty holds the role's picture and level; page 1 swaps both for a sign and the prompt
 * to choose.
 */
const roleCom = tile(
  '',
  { w: 168, h: 168, on: 'night', controllers: { empty: 2 } },
  panel({ at: 'fill' }),
  holder('itemIcon', 84, 84, { at: 'top', y: 28, scale: 1.2, pivot: [0.5, 0.5], show: { empty: 0 } }),
  levelText('CopyLevel', 'txtLevel', { y: 128, w: 168, align: 'center', show: { empty: 0 } }),
  icon('role', 64, 'off', { at: 'top', y: 34, show: { empty: 1 } }),
  text('', '点击选择', { color: 'dim', y: 116, w: 168, align: 'center', show: { empty: 1 } }),
)

const caption = (words: string, x: number) => text('', words, { style: 'label', color: 'dim', x, y: 346, w: 168, align: 'center' })

const uiCom = part(
  'uiCom',
  { at: 'center', w: 720, h: 500, on: 'paper', pivot: [0.5, 0.5] },
  paper({ at: 'fill' }),
  ...sheetHead('double', '等级复制', 720),
  text('', '复制等级', { x: 286, y: 112 }),
  text('txtLevel', '', { style: 'number', size: 28, color: 'accent', x: 384, y: 110, w: 60 }),
  use('srcCom', roleCom, { x: 100, y: 168 }),
  icon('faster', 56, theme.brass[2], { x: 332, y: 224 }),
  use('dstCom', roleCom, { x: 452, y: 168 }),
  caption('提供等级', 100),
  caption('接受等级', 452),
  button('btnCancel', '取消', { at: 'bottom', x: -126, y: -40, w: 220 }),
  button('btnOK', '复制', { style: 'primary', at: 'bottom', x: 126, y: -40, w: 220 }),
)

/**
 * The travel of 352 is the distance between the slots, 452 - 100. Move a slot and this must change
 * with it, as must the spark's starting x of -176, which is half of it.
 */
const t1 = steps({
  spark: [
    [0, { x: 0, scale: 1, alpha: 1 }],
    [0.7, { x: 352, scale: 1, alpha: 1 }],
    [1.2, { x: 352, scale: 3, alpha: 0 }],
  ],
})

const MainUI = screen(
  { opaque: false, controllers: { ready: 2 }, transitions: { t1, show: pop('in', 'uiCom') } },
  uiCom,
  glow(130, { at: 'center', y: 2, touch: false, show: { ready: 1 } }),
  glow(160, { at: 'center', x: -176, y: 2, alpha: 0, pivot: [0.5, 0.5], touch: false }, theme.lamp[1], 'spark'),
)

uiPackage('CopyLevel', { MainUI, roleCom, LevelFnt: levelFont() })
