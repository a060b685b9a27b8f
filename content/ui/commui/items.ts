/** Item cells: a square of 110 in the middle of 126 units, which leave room for counts, badges and rings. */
import type { Box } from '../kit/index'
import {
  area,
  bare,
  button,
  chosen,
  glow,
  holder,
  icon,
  list,
  loop,
  numberFont,
  panel,
  part,
  redDot,
  rich,
  roundSlot,
  rule,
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

/**
 * Builds the item cells, the marks laid on them, and the panels that explain an item or a skill.
 * Cells share one geometry, a square inset by 8, and mostly hold empty, named places for content
 * to be put in. Controllers choose which marks are visible. Larger pieces nest smaller ones either
 * as a value or by their exported name, so a renamed export also needs a change where its name is
 * written as a string.
 */
const ROOM = 126
/**
 * 8 + 110 + 8 fills ROOM. The literal 8 and 126 also appear in the pivot of TitleIcon in
 * badges.ts, which must follow a change here.
 */
const CELL = { x: 8, y: 8, w: 110, h: 110 }
/** The pivot is the corner of the square, because holders place a cell as if it were 110 wide. */
const corner: [number, number, 1] = [8 / ROOM, 8 / ROOM, 1]

/**
 * The first and last keys have the same alpha, 0.3, so the loop starts again without a jump. The
 * child's name must be that of a part in the cell, here "light".
 */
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

/**
 * 29 + 68 + 29 is 126, so the picture sits in the middle of the room and of the square alike.
 * Three cells share this holder, which keeps the picture in the same spot in all of them.
 */
const iconHolder = holder('itemIcon', 68, 68, { x: 29, y: 29 })

/**
 * The order of the children is the order of the layers: light, ground, picture, frame, then tags.
 * Boxes passed as "more" come last and so lie on top. The breathing runs from the start, but its
 * light shows for blue, purple and orange only. The discount is a tag without words, with its
 * number as a separate text of the same width over it.
 */
export const itemCell = (...more: Box[]) =>
  bare(
    ROOM,
    ROOM,
    { controllers: cellControllers, pivot: corner, transitions: { breathe: breathing('light') }, auto: ['breathe'] },
    part('light', { x: 0, y: 0, w: ROOM, h: ROOM, opaque: false, touch: false, show: { qualityAniC: ['blue', 'purple', 'orange'] } }, glow(ROOM, { alpha: 1 })),
    glow(ROOM, { x: 0, y: 0, hidden: true }, theme.lamp[1], 'ldrLight'),
    holder('itemBgCom', CELL.w, CELL.h, CELL),
    holder('equipCom', CELL.w, CELL.h, { ...CELL, show: { itemType: 'equip' } }),
    iconHolder,
    holder('equipExpBar', ROOM, ROOM, { show: { itemType: 'equip' } }),
    holder('frameCom', CELL.w, CELL.h, CELL),
    ...[
      ['role', '角色'],
      ['skin', '皮肤'],
      ['head', '头像'],
    ].map(([page, word]) => tag('', word, 'plain', { x: 8, y: 8, show: { tagC: page } })),
    tag('', '永久', 'done', { x: 8, y: 90, show: { foreverC: 'yes' } }),
    tag('', '', 'news', { w: 66, show: { zheC: 'yes' } }),
    text('txtZhe', '', { font: 'ui://commui/DiscountFnt', size: 18, color: '#FFFFFF', w: 66, h: 28, align: 'center', show: { zheC: 'yes' } }),
    ...more,
  )
const ItemBaseBox = itemCell()

/** Only the picture, without the square. */
const ItemBaseBoxIconOnly = bare(ROOM, ROOM, { pivot: corner }, iconHolder)

/**
 * The glows take the colour with the same index as their page: blue is page 3 and quality 3,
 * orange is 5. A page put in before blue would break this match. The inner cell stands at 8, 8 by
 * the corner of its square, so its outer bounds coincide with those of this box.
 */
const ItemBox = bare(
  ROOM,
  ROOM,
  { controllers: { qualityLight: ['none', 'white', 'green', 'blue', 'purple', 'orange'] } },
  ...(['blue', 'purple', 'orange'] as const).map((page, i) => glow(ROOM, { show: { qualityLight: page } }, theme.quality[i + 3])),
  use('itemBaseBox', ItemBaseBox, { x: 8, y: 8, pivot: corner }),
  holder('typeCom', 34, 34, { x: 90, y: 2 }),
)

const ItemEquipBox = bare(ROOM, ROOM, { controllers: { bigC: ['small', 'big'] } }, holder('equipCom', CELL.w, CELL.h, CELL), iconHolder)

// Marks that a cell puts on itself when it needs them

/** The days that are left, in red when there are few. */
const DayCom = bare(
  34,
  34,
  { opaque: false, controllers: { bgC: ['usual', 'urgent'] } },
  stone(34, theme.lamp[1], { show: { bgC: 'usual' } }),
  stone(34, theme.seal[0], { show: { bgC: 'urgent' } }),
  text('dayTxt', '', { style: 'number', size: 25, color: theme.ink[0], w: 34, h: 34, align: 'center', looks: { bgC: { urgent: { color: '#FFF4E4' } } } }),
)
/**
 * The negative offsets let the seal begin outside the 32 units of the mark.
 */
const ItemEquipedPic = bare(32, 32, { opaque: false }, sealWord('用', 28, { x: -6, y: -9 }))
const ItemNewPic = bare(32, 32, { opaque: false }, redDot({ x: 4, y: 4 }))
/**
 * At 122 the ring reaches 6 beyond the square on each side and stays 2 inside the room. It is tied
 * to no page, so "tick" adds the sign and keeps the ring.
 */
const ItemSelectPic = bare(
  122,
  122,
  { opaque: false, controllers: { c1: ['ring', 'tick'] } },
  chosen({ w: 122, h: 122 }),
  // Around it stand the amount and the seal of a worn piece.
  icon('confirm', 40, 'good', { at: 'center', show: { c1: 'tick' } }),
)

// What an item is, shown while a cell is pressed

const AttachedPicItem = bare(
  60,
  60,
  { opaque: false, controllers: { state: ['open', 'human', 'ghost'] } },
  well({ at: 'center', w: 54, h: 54 }),
  holder('iconCom', 48, 48, { at: 'center', pivot: [0.5, 0.5], show: { state: 'open' } }),
  icon('lock', 28, 'off', { at: 'center', show: { state: ['human', 'ghost'] } }),
)

/** Wide enough for the words and for all five humans. */
const ATTACHED = 596

/**
 * The state decides what stands at the right of the words: one icon, or a row of roles. Five cells
 * of 60 with four gaps of 2 need exactly the 308 of the list, and the words end at 280, which
 * leaves 8 between them.
 */
const AttachedPropItem = bare(
  ATTACHED,
  72,
  { opaque: false, controllers: { state: ['several', 'one'] } },
  rich('propTxt', '', { size: 20, y: 4, w: 280, h: 66 }),
  part('iconCom', { at: 'right', w: 64, h: 64, opaque: false, show: { state: 'one' } }, holder('box', 40, 40, { at: 'center', pivot: [0.5, 0.5] })),
  list('roleList', 'AttachedPicItem', { at: 'right', w: 308, h: 60, axis: 'x', gap: 2, show: { state: 'several' } }),
)

/**
 * The list is as high as two rows: 72 + 4 + 72 is 148. It ends at 160, just above the hint at 162.
 */
const ItemAttachedCom = bare(
  ATTACHED + 20,
  204,
  { opaque: false },
  rule(ATTACHED),
  list('propList', 'AttachedPropItem', { y: 12, w: ATTACHED, h: 148, gap: 4 }),
  part('txtCom', { y: 162, w: ATTACHED, h: 28, opaque: false }, text('tipTxt', '', { style: 'hint', w: ATTACHED })),
)

/** On a dark ground, because names and descriptions have the bright colours of the qualities. It grows with its text. */
const ItemTips = bare(
  420,
  172,
  { grow: 'both', controllers: { state: ['attached', 'item', 'equip'] } },
  panel({ at: 'fill' }),
  use('itemBaseBox', ItemBaseBox, { x: 20, y: 20, scale: 0.76, pivot: corner }),
  rich('nameTxt', '', { style: 'heading', size: 20, x: 122, y: 28, w: 278, h: 32 }),
  rich('useTxt', '', { size: 20, color: 'dim', x: 122, y: 64, w: 278 }),
  rich('descTxt', '', { size: 20, x: 20, y: 118, w: 380, grow: true }),
  area('', { x: 400, y: 149, w: 20, h: 18, touch: false, follow: { descTxt: 'top-bottom' } }),
  use('attachedCom', ItemAttachedCom, { x: 20, y: 162, follow: { descTxt: 'top-bottom' }, show: { state: 'attached' } }),
)

// Skills

const SkillIconItem = button('', '', {
  style: 'bare',
  w: 92,
  h: 92,
  parts: [roundSlot(84, { at: 'center' }), holder('iconContainer', 56, 56, { at: 'center' })],
})

/**
 * The description grows with its text, and the empty area follows its lower edge. As the panel
 * grows to hold its children, that area keeps a margin of 18 below the last line. The top row is
 * tight: the name ends at 190, the word for the cooldown starts at 196, its value at 242 and the
 * type at 330.
 */
const SkillInfoPanel = bare(
  440,
  150,
  { on: 'paper', grow: 'h' },
  slip({ at: 'fill' }),
  text('txtSkillName', '', { style: 'heading', size: 24, x: 20, y: 17, w: 170 }),
  text('txtType', '', { style: 'label', color: 'accent', x: 330, y: 20, w: 90, align: 'right' }),
  text('txtCD', '冷却', { size: 20, color: 'dim', x: 196, y: 19, w: 44 }),
  text('txtCdValue', '', { style: 'label', x: 242, y: 20, w: 80 }),
  rich('txtDesc', '', { size: 20, color: 'dim', x: 20, y: 62, w: 400, grow: true }),
  area('', { y: 93, w: 20, h: 18, touch: false, follow: { txtDesc: 'top-bottom' } }),
)

/**
 * These keys are the names by which other items find these: the lists use "AttachedPropItem" and
 * "AttachedPicItem", TitleIcon uses "ItemBaseBoxIconOnly", and the cell's discount text names
 * "DiscountFnt" in its font address. In that font the letter z is drawn as 折, so the text to set
 * ends in z.
 */
export const items = {
  DiscountFnt: numberFont({ '.': '.', z: '折' }, 18, '#FFF4E4'),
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
