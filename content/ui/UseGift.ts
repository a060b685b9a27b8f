/*
 * Builds the window for giving a gift to another player: the gift, its texts and a count box at
 * the left, a search line and the list of players at the right. The list makes its rows from
 * 'UseGiftFindItem', so that string must match the name registered at the end. The count box comes
 * as definitions from a shared helper, which are both used here and registered with the package.
 */
import { button, dialog, holder, input, list, listRow, markButton, part, pop, text, uiPackage, use } from './kit/index'
import { face } from './kit/pictures'
import { countBoxItems, gradeBadge, nameLine } from './kit/social'
import { rowFace } from './kit/surfaces'

const WINDOW = { w: 1080, h: 620 }
/**
 * The right column: it starts 24 after the gift's end at 360 and leaves 40 to the window's edge,
 * 384 + 656 = 1040.
 */
const LIST = { x: 384, w: 656 }
const counts = countBoxItems('UseGift')

/**
 * sexC is passed on by name to the name line. The badges end at 480 and the button begins at 656 -
 * 16 - 128 = 512.
 */
const UseGiftFindItem = listRow(
  LIST.w,
  96,
  { controllers: { sexC: 3 } },
  holder('imgHead', 72, 72, { x: 14, y: 12 }),
  nameLine('txtName', { x: 102, y: 16 }, 'sexC'),
  text('txtValue', '', { style: 'hint', x: 102, y: 54, w: 220 }),
  gradeBadge('humanDanPos', 68, { x: 336, y: 14 }),
  gradeBadge('ghostDanPos', 68, { x: 412, y: 14 }),
  button('btnGive', '赠送', { at: 'right', x: -16, w: 128 }),
)

const line = (name: string, y: number, color: string) => text(name, '', { style: 'label', color, x: 20, y, w: 280, align: 'center' })

/**
 * The picture's holder of 168 is shown at about 129, and its pivot keeps it centred at 76 + 84 =
 * 160, half the width. The face ends at 384, so the count box at 400 stands below it.
 */
const itemCom = part(
  'itemCom',
  { x: 40, y: 118, w: 320, h: 464, opaque: false },
  face(rowFace(384), { w: 320, h: 384 }),
  holder('imgBox', 168, 168, { x: 76, y: 12, scale: 1 / 1.3, pivot: [0.5, 0.5] }),
  text('txtName', '', { style: 'heading', color: '#FBF0D8', x: 20, y: 182, w: 280, align: 'center' }),
  text('txtDesc', '', { size: 18, color: '#98A4C8', x: 24, y: 226, w: 272, h: 60, align: 'center', shrink: true }),
  line('txtHaoqi', 296, '#FBF0D8'),
  line('txtSent', 332, '#FFCB62'),
  use('btnGroup', counts.CountBox, { x: 20, y: 400 }),
)

/**
 * The input ends at 436, the clearing mark begins at 444 and the button at 524. The mark starts
 * hidden.
 */
const searchCom = part(
  'searchCom',
  { x: LIST.x, y: 114, w: LIST.w, h: 72, opaque: false },
  input('txtFind', '输入关注的玩家昵称/ID', { y: 4, w: LIST.w - 220, max: 20, size: 22 }),
  markButton('btnClear', 'close', { x: LIST.w - 212, hidden: true }),
  button('btnFind', '查找', { x: LIST.w - 132, y: 4, w: 132 }),
)

/**
 * The dialog's own closing button is off because 'uiCom' brings one named 'btnClose'.
 */
const MainUI = dialog(
  '赠送礼物',
  { icon: 'gift', ...WINDOW, close: false, transitions: { t0: pop('in'), t1: pop('out') } },
  part(
    'uiCom',
    { ...WINDOW, opaque: false },
    markButton('btnClose', 'close', { x: WINDOW.w - 90, y: 18 }),
    itemCom,
    searchCom,
    list('userList', 'UseGiftFindItem', { x: LIST.x, y: 198, w: LIST.w, h: 386, select: 'none' }),
  ),
)

uiPackage('UseGift', { ...counts, UseGiftFindItem, MainUI })
