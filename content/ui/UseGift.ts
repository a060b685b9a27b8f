import { button, dialog, holder, input, list, listRow, markButton, text, uiPackage, use } from './kit/index'
import { face } from './kit/pictures'
import { countBoxItems, nameLine } from './kit/social'
import { rowFace } from './kit/surfaces'

const LIST = { x: 384, w: 656 }
const counts = countBoxItems('UseGift')

const UseGiftFindItem = listRow(
  LIST.w,
  96,
  { controllers: { sexC: 3 } },
  holder('imgHead', 72, 72, { x: 14, y: 12 }),
  nameLine('txtName', { x: 102, y: 16 }, 'sexC'),
  text('txtValue', '', { style: 'hint', x: 102, y: 54, w: 220 }),
  holder('humanDanPos', 68, 68, { x: 336, y: 14 }),
  holder('ghostDanPos', 68, 68, { x: 412, y: 14 }),
  button('btnGive', '赠送', { at: 'right', x: -16, w: 128 }),
)

const line = (name: string, y: number, color: string) => text(name, '', { style: 'label', color, x: 60, y, w: 280, align: 'center' })

const MainUI = dialog(
  '赠送礼物',
  { icon: 'gift', w: 1080, h: 620 },
  face(rowFace(384), { x: 40, y: 118, w: 320, h: 384 }),
  holder('imgBox', 168, 168, { x: 116, y: 130 }),
  text('txtName', '', { style: 'heading', color: '#FBF0D8', x: 60, y: 300, w: 280, align: 'center' }),
  text('txtDesc', '', { size: 18, color: '#98A4C8', x: 64, y: 344, w: 272, h: 60, align: 'center', shrink: true }),
  line('txtHaoqi', 414, '#FBF0D8'),
  line('txtSent', 450, '#FFCB62'),
  use('btnGroup', counts.CountBox, { x: 60, y: 518 }),
  input('txtFind', '输入关注的玩家昵称/ID', { x: LIST.x, y: 118, w: LIST.w - 220, max: 20, size: 22 }),
  markButton('btnClear', 'close', { x: LIST.x + LIST.w - 212, y: 114, hidden: true }),
  button('btnFind', '查找', { x: LIST.x + LIST.w - 132, y: 118, w: 132 }),
  list('userList', 'UseGiftFindItem', { x: LIST.x, y: 198, w: LIST.w, h: 386, select: 'none' }),
)

uiPackage('UseGift', { ...counts, UseGiftFindItem, MainUI })
