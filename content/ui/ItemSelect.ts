/*
 * Builds a dialog for picking an item from a grid of four columns, with details of the picked one
 * at the right. While info is 0, neither the details nor the three action buttons can show; at 1,
 * state decides which of the buttons does. hideGateway at 0 shows the ways to buy and compose.
 */
import { bare, button, chosen, dialog, holder, list, panel, part, rich, text, tile, uiPackage } from './kit/index'

/**
 * One place for three buttons that never show together, as each needs another page of state.
 */
const action = { x: 640, y: 470, w: 280 }

/**
 * The three gaps of 8 leave 126 for each column: (528 - 24) / 4.
 */
const ItemSelectUI = dialog(
  '',
  { icon: 'potion', w: 960, h: 574, controllers: { info: 2, state: ['carry', 'takeOff', 'confirm'], titleType: 2, hideGateway: 2 } },
  panel({ x: 40, y: 116, w: 572, h: 334 }),
  list('itemList', 'commui/ItemBox', { x: 62, y: 128, w: 528, h: 310, columns: 4, gap: 8, select: 'none' }),
  // Names come in the colour of their quality, which only night makes legible.
  part(
    'itemInfoCom',
    { x: 636, y: 116, w: 288, h: 334, on: 'night', show: { info: 1 } },
    panel({ at: 'fill' }),
    holder('itemContainer', 104, 104, { x: 92, y: 20 }),
    rich('nameTxt', '', { style: 'heading', x: 16, y: 132, w: 256, align: 'center' }),
    text('userTxt', '', { style: 'hint', x: 16, y: 168, w: 256, align: 'center' }),
    rich('descTxt', '', { size: 20, x: 20, y: 204, w: 248, h: 120, shrink: true }),
  ),
  button('btnBuy', '购买', { x: 40, y: 470, w: 180, icon: 'shop', show: { hideGateway: 0 } }),
  button('btnCompose', '合成', { x: 236, y: 470, w: 180, icon: 'swap', show: { hideGateway: 0 } }),
  button('takeBtn', '携带', { ...action, style: 'primary', show: { info: 1, state: 'carry' } }),
  button('cancelBtn', '卸下', { ...action, show: { info: 1, state: 'takeOff' } }),
  button('okBtn', '确定', { ...action, style: 'primary', show: { info: 1, state: 'confirm' } }),
)

/** Nothing opens it yet. */
const ItemSelectBox = tile(
  '',
  { w: 146, h: 172, controllers: { state: ['plain', 'chosen'] } },
  panel({ at: 'fill' }),
  holder('itemContainer', 126, 126, { x: 10, y: 8 }),
  text('nameTxt', '', { style: 'label', size: 20, x: 4, y: 138, w: 138, align: 'center' }),
  chosen({ x: -2, y: -2, w: 150, h: 176, touch: false, show: { state: 'chosen' } }),
)

/**
 * Heads as components of their own, since the dialog is built with an empty title.
 */
const title = (words: string) => bare(400, 44, { on: 'paper' }, text('', words, { style: 'dialog', w: 400, h: 44 }))

uiPackage('ItemSelect', { ItemSelectUI, ItemSelectBox, title: title('选择道具'), title1: title('选择诡具') })
