/** Item cells: a square of 110 in the middle of 126 units, which leave room for counts, badges and rings. */
import {
  bare,
  button,
  chosen,
  glow,
  holder,
  icon,
  list,
  loop,
  part,
  redDot,
  rich,
  roundSlot,
  sealWord,
  slip,
  steps,
  stone,
  tag,
  text,
  theme,
  use,
  well,
} from '../kit/index'

const ROOM = 126
const CELL = { x: 8, y: 8, w: 110, h: 110 }
/** Holders take a cell as 110 wide: its place is the corner of the square. */
const corner: [number, number, 1] = [8 / ROOM, 8 / ROOM, 1]

const breathing = (child: string) =>
  loop(
    steps({
      [child]: [
        [0, { alpha: 0.3 }],
        [1.2, { alpha: 0.65, ease: 'sineInOut' }],
        [2.4, { alpha: 0.3, ease: 'sineInOut' }],
      ],
    }),
  )

const cellControllers = {
  itemType: ['item', 'equip'],
  qualityAniC: ['none', 'white', 'green', 'blue', 'purple', 'orange'],
  foreverC: ['no', 'yes'],
  tagC: ['none', 'role', 'skin', 'head'],
  zheC: ['no', 'yes'],
}

const iconHolder = holder('itemIcon', 68, 68, { x: 29, y: 29 })

const ItemBaseBox = bare(
  ROOM,
  ROOM,
  { controllers: cellControllers, pivot: corner, transitions: { breathe: breathing('light') }, auto: ['breathe'] },
  part('light', { x: 0, y: 0, w: ROOM, h: ROOM, opaque: false, touch: false, show: { qualityAniC: ['blue', 'purple', 'orange'] } }, glow(ROOM, { alpha: 1 })),
  glow(ROOM, { x: 0, y: 0, hidden: true }, theme.lamp[1], 'ldrLight'),
  holder('itemBgCom', CELL.w, CELL.h, CELL),
  holder('equipCom', CELL.w, CELL.h, { ...CELL, show: { itemType: 'equip' } }),
  iconHolder,
  holder('equipExpBar', CELL.w, CELL.h, { ...CELL, show: { itemType: 'equip' } }),
  holder('frameCom', CELL.w, CELL.h, CELL),
  ...[
    ['role', '角色'],
    ['skin', '皮肤'],
    ['head', '头像'],
  ].map(([page, word]) => tag('', word, 'plain', { x: 8, y: 8, show: { tagC: page } })),
  tag('', '永久', 'done', { x: 8, y: 88, show: { foreverC: 'yes' } }),
  part('', { x: 0, y: 0, w: 64, h: 28, opaque: false, show: { zheC: 'yes' } }, tag('txtZhe', '', 'news', { w: 64 })),
)

/** Without the square: the picture alone, for rows of goods. */
const ItemBaseBoxIconOnly = bare(ROOM, ROOM, { controllers: cellControllers, pivot: corner, opaque: false }, iconHolder)

const ItemBox = bare(
  ROOM,
  ROOM,
  { controllers: { qualityLight: ['none', 'white', 'green', 'blue', 'purple', 'orange'] } },
  ...(['blue', 'purple', 'orange'] as const).map((page, i) => glow(ROOM, { show: { qualityLight: page } }, theme.quality[i + 3])),
  use('itemBaseBox', ItemBaseBox, { x: 8, y: 8, pivot: corner }),
  holder('typeCom', 40, 40, { x: 82, y: 4 }),
)

const ItemEquipBox = bare(ROOM, ROOM, {}, holder('equipCom', CELL.w, CELL.h, CELL), iconHolder)

// Marks that a cell puts on itself when it needs them

/** Days left; red when they are few. */
const DayCom = bare(
  34,
  34,
  { opaque: false, controllers: { bgC: ['usual', 'urgent'] } },
  stone(34, theme.lamp[1], { show: { bgC: 'usual' } }),
  stone(34, theme.seal[0], { show: { bgC: 'urgent' } }),
  text('dayTxt', '', { style: 'number', size: 25, color: theme.ink[0], w: 34, h: 34, align: 'center', looks: { bgC: { urgent: { color: '#FFF4E4' } } } }),
)
const ItemEquipedPic = bare(32, 32, { opaque: false }, sealWord('用', 32))
const ItemNewPic = bare(32, 32, { opaque: false }, redDot({ x: 4, y: 4 }))
const ItemSelectPic = bare(
  122,
  122,
  { opaque: false, controllers: { c1: ['ring', 'tick'] } },
  chosen({ w: 122, h: 122 }),
  icon('confirm', 40, 'good', { x: 78, y: 78, show: { c1: 'tick' } }),
)

// What an item is, shown while a cell is pressed

const AttachedPicItem = bare(
  60,
  60,
  { opaque: false, controllers: { state: ['open', 'human', 'ghost'] } },
  well({ at: 'fill' }),
  holder('iconCom', 54, 54, { at: 'center', show: { state: 'open' } }),
  icon('lock', 28, 'off', { at: 'center', show: { state: ['human', 'ghost'] } }),
)

const AttachedPropItem = bare(
  400,
  76,
  { opaque: false, on: 'paper', controllers: { state: ['several', 'one'] } },
  rich('propTxt', '', { size: 20, x: 0, y: 0, w: 220, h: 76 }),
  part('iconCom', { at: 'right', w: 76, h: 76, opaque: false, show: { state: 'one' } }, holder('box', 72, 72, { at: 'center' })),
  list('roleList', 'AttachedPicItem', { at: 'right', w: 160, h: 60, axis: 'x', gap: 4, show: { state: 'several' } }),
)

const ItemAttachedCom = bare(
  400,
  200,
  { opaque: false, on: 'paper' },
  list('propList', 'AttachedPropItem', { x: 0, y: 0, w: 400, h: 160 }),
  part('txtCom', { x: 0, y: 168, w: 400, h: 28, opaque: false }, text('tipTxt', '', { style: 'hint', w: 400 })),
)

const ItemTips = bare(
  440,
  420,
  { on: 'paper', controllers: { state: ['attached', 'item', 'equip'] } },
  slip({ at: 'fill', h: 420, looks: { state: { item: { h: 210 }, equip: { h: 210 } } } }),
  use('itemBaseBox', ItemBaseBox, { x: 20, y: 20, scale: 0.8, pivot: corner }),
  rich('nameTxt', '', { style: 'heading', size: 24, x: 124, y: 20, w: 296 }),
  rich('useTxt', '', { size: 20, color: 'dim', x: 124, y: 62, w: 296 }),
  rich('descTxt', '', { size: 20, x: 20, y: 120, w: 400, h: 78 }),
  use('attachedCom', ItemAttachedCom, { x: 20, y: 206, show: { state: 'attached' } }),
)

// Skills

const SkillIconItem = button('', '', {
  style: 'bare',
  w: 92,
  h: 92,
  parts: [roundSlot(84, { at: 'center' }), holder('iconContainer', 56, 56, { at: 'center' })],
})

const SkillInfoPanel = bare(
  440,
  260,
  { on: 'paper' },
  slip({ at: 'fill' }),
  text('txtSkillName', '', { style: 'heading', x: 20, y: 16, w: 230 }),
  text('txtType', '', { style: 'label', color: 'accent', x: 260, y: 20, w: 160, align: 'right' }),
  text('txtCD', '冷却', { size: 20, color: 'dim', x: 20, y: 58, w: 60 }),
  text('txtCdValue', '', { style: 'label', x: 80, y: 60, w: 200 }),
  rich('txtDesc', '', { size: 20, x: 20, y: 94, w: 400, h: 150 }),
)

export const items = {
  ItemBaseBox,
  ItemBaseBoxIconOnly,
  ItemBox,
  ItemEquipBox,
  DayCom,
  ItemEquipedPic,
  ItemNewPic,
  ItemSelectPic,
  ItemTips,
  ItemAttachedCom,
  AttachedPropItem,
  AttachedPicItem,
  SkillIconItem,
  SkillInfoPanel,
}
