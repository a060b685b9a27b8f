/** Attributes, story and talents take the box of the skins in turn. */

import { attributeSigns, attributeTile } from '../kit/attributes'
import type { Box } from '../kit/index'
import { bare, button, clip, dialog, drawing, face, glow, holder, icon, list, movie, panel, rule, steps, tag, text, theme, use } from '../kit/index'
import { rowFace, rowFaceWithGift } from '../kit/surfaces'
import { path } from '../kit/svg'

/**
 * The shared frame of attributes, story and talents. Its 440 by 480 must match the skins' panel,
 * which appears in the same spot. What is passed in comes after the frame and should start below
 * the rule at y 78.
 */
function sidePage(...boxes: Box[]): Box {
  return bare(440, 480, {}, panel({ at: 'fill' }), button('btnBack', '返回', { x: 336, y: 14, w: 88, h: 52 }), rule(392, { x: 24, y: 78 }), ...boxes)
}

const heading = (name: string, words: string) => text(name, words, { style: 'heading', x: 24, y: 22, w: 190 })
/**
 * Leaves 16 at either side of the panel, 16 + 408 + 16 = 440, and ends at 466 of 480.
 */
const BODY = { x: 16, y: 90, w: 408, h: 376 }

/**
 * The callback is handed the places for name and value; style and size come after the spread, so
 * they win over what those bring.
 */
const PropRow = attributeTile(200, 36, (name, value) => [
  text('txtDesc', '', { ...name, style: 'label' }),
  text('txtValue', '', { ...value, style: 'heading', size: 36 }),
  text('txtMax', '', { x: 186, y: 8, w: 10 }),
])

const RolePropsPanel = sidePage(heading('', '属性'), list('propDescList', 'PropRow', { x: 16, y: 92, w: 408, h: 376, columns: 2, select: 'none' }))

/**
 * isOpenC 0 dims the words and shows the lock, condtionC 1 brings the gift and its face. Lock and
 * gift share the right end, so a row is meant to have one of them at a time. Page 2 of condtionC
 * looks like page 0.
 */
const StoryDescitem = bare(
  400,
  76,
  { as: 'button', controllers: { isOpenC: 2, condtionC: 3 } },
  face(rowFace(76), { at: 'fill' }),
  face(rowFaceWithGift(76), { at: 'fill', show: { condtionC: 1 } }),
  text('txtDesc', '', { style: 'heading', size: 24, at: 'left', x: 20, w: 220, looks: { isOpenC: { 0: { color: 'off' } } } }),
  text('txtLock', '', { size: 20, color: 'dim', at: 'right', x: -56, w: 110, align: 'right' }),
  icon('lock', 26, 'dim', { at: 'right', x: -20, show: { isOpenC: 0 } }),
  icon('gift', 36, undefined, { at: 'right', x: -18, show: { condtionC: 1 } }),
  holder('fingerBox', 1, 1, { x: 290, y: 14, scale: 0.7, touch: false }),
)

/**
 * x 20 replaces the 16 of BODY to centre the rows, which are 400 wide in a panel of 440.
 */
const RoleStoryPanel = sidePage(heading('txtStoryNum', ''), list('storyList', 'StoryDescitem', { ...BODY, x: 20, select: 'none' }))

/**
 * The pivot in the middle lets a layer turn on the spot.
 */
const layer = (name: string) => holder(name, 88, 88, { pivot: [0.5, 0.5] })

/**
 * Four layers of the same size lie on each other, from the circle up to the icon. The transition
 * finds the circle by its name, so the two strings must agree. A full turn at even speed ends
 * where it began, so it can be repeated without a jump.
 */
const RoleGrowUpAttribItem = bare(
  88,
  88,
  {
    as: 'button',
    transitions: {
      t0: steps({
        circleBox: [
          [0, { turn: 0 }],
          [12, { turn: 360, ease: 'linear' }],
        ],
      }),
    },
  },
  ...['circleBox', 'bottomBox', 'frameBox', 'iconBox'].map(layer),
)

/**
 * isLockC 1 fades the picture and shows the lock, 2 puts a glow behind it, and 0 does neither.
 * isUpC adds its sign apart from that. The x of 26 centres the picture: 26 + 88 + 26 = 140.
 */
const RoleGrowUpItem = bare(
  140,
  120,
  { as: 'button', controllers: { qualityC: 6, isLockC: 3, isUpC: 2 } },
  glow(130, { at: 'top', y: -21, show: { isLockC: 2 } }),
  use('attribItem', 'RoleGrowUpAttribItem', { x: 26, touch: false, looks: { isLockC: { 1: { alpha: 0.35 } } } }),
  icon('lock', 28, 'dim', { x: 56, y: 28, show: { isLockC: 1 } }),
  tag('txtLevel', '', 'plain', { x: 96, w: 40 }),
  icon('exp', 24, 'good', { x: 104, y: 60, show: { isUpC: 1 } }),
  text('txtDesc', '', { size: 20, y: 88, w: 140, align: 'center' }),
)

/**
 * The items are named item1 to item10 and the lines line0 to line8, as there is one line fewer
 * than items.
 */
const SLOTS = 10
/**
 * A zigzag down the board: slot 0 is at 30, 8, slot 1 at 230, 84 and slot 9 at 230, 692.
 */
const slotAt = (n: number) => ({ x: n % 2 ? 230 : 30, y: 8 + 76 * n })

/**
 * Dash and gap repeat every 16, and the frames are moved by 0, 5 and 11, about a third each, so
 * the dashes seem to run along the line without a jump at the end. The offset is also part of the
 * name, which keeps the three drawings apart.
 */
const dashes = (color: string, offset: number) =>
  drawing(116, 8, path('M0 4H116', 'none', { line: color, width: 3, more: `stroke-dasharray="8 8" stroke-dashoffset="${-offset}"` }), {
    name: `line.${offset}`,
  })

/** A line without animation shows its second frame. */
const Line = movie(6, dashes(theme.lamp[1], 0), dashes(theme.brass[2], 5), dashes(theme.lamp[1], 11))

/**
 * Each line is centred between two neighbouring pictures. Those of slots 0 and 1 have their
 * middles at 100, 52 and 300, 128, so the line's is at 200, 90: x 142 + 58 and y 86 + 4. A fall of
 * 76 over 200 is about 21 degrees, and odd slots lean the other way. A change to slotAt needs new
 * numbers here. The board is 828 high, 16 more than the last item needs.
 */
const RoleGrowUpCom = bare(
  400,
  slotAt(SLOTS).y + 60,
  {},
  ...Array.from({ length: SLOTS - 1 }, (_, n) =>
    clip(`line${n}`, 'Line', { x: 142, y: slotAt(n).y + 78, w: 116, h: 8, pivot: [0.5, 0.5], turn: n % 2 ? -21 : 21 }),
  ),
  ...Array.from({ length: SLOTS }, (_, n) => use(`item${n + 1}`, 'RoleGrowUpItem', slotAt(n))),
  holder('fingerBox', 1, 1, { touch: false }),
)

/**
 * The whole board is a single row of the list, which is there to scroll it: 828 of height in a
 * body of 376.
 */
const RoleGrowUpPanel = sidePage(
  heading('', '成长点'),
  text('txtPoints', '', { style: 'number', color: 'accent', x: 116, y: 24, w: 100 }),
  list('growUpList', 'RoleGrowUpCom', { ...BODY, select: 'none', rows: { board: '' } }),
)

const ACTION = { at: 'bottom', y: -40, w: 200 } as const

/**
 * isDetailC 0 offers to cancel or activate, 1 has a lone button to close. The pair stands 116 to
 * either side of the middle, which leaves 32 between buttons of 200. The needed level is in the
 * danger colour until isEnC is 1.
 */
const RoleActiveTalentWin = dialog(
  '成长属性',
  { icon: 'talent', w: 600, h: 400, controllers: { isEnC: 2, isDetailC: 2 } },
  panel({ x: 40, y: 124, w: 128, h: 128 }),
  use('attribItem', 'RoleGrowUpAttribItem', { x: 60, y: 144, touch: false }),
  tag('txtLevel', '', 'plain', { x: 134, y: 116, w: 40 }),
  text('txtContent', '', { size: 24, x: 196, y: 132, w: 364, h: 76 }),
  text('', '需要角色等级', { size: 20, color: 'dim', x: 196, y: 214 }),
  text('txtNeedLevel', '', { style: 'label', color: 'danger', x: 326, y: 216, w: 100, looks: { isEnC: { 1: { color: 'good' } } } }),
  button('btnCancel', '取消', { ...ACTION, x: -116, show: { isDetailC: 0 } }),
  button('btnActive', '激活', { ...ACTION, x: 116, style: 'primary', show: { isDetailC: 0 } }),
  button('btnSure', '知道了', { ...ACTION, style: 'primary', show: { isDetailC: 1 } }),
)

/**
 * The glow grows from 0.4 to 2 while it fades out, and the pivot keeps it centred. At its largest
 * it is 240 across, well beyond this box. Nothing here takes touches, so what lies below can still
 * be pressed.
 */
const UnLockAni = bare(
  140,
  88,
  {
    opaque: false,
    transitions: {
      t0: steps({
        flash: [
          [0, { scale: 0.4, alpha: 1 }],
          [0.8, { scale: 2, alpha: 0 }],
        ],
      }),
    },
  },
  glow(120, { at: 'center', pivot: [0.5, 0.5], touch: false }, theme.lamp[0], 'flash'),
)

/**
 * The signs are spread first, so an item of this list would win over a sign of the same name.
 */
export const items = {
  ...attributeSigns(),
  PropRow,
  RolePropsPanel,
  StoryDescitem,
  RoleStoryPanel,
  RoleGrowUpAttribItem,
  RoleGrowUpItem,
  Line,
  RoleGrowUpCom,
  RoleGrowUpPanel,
  RoleActiveTalentWin,
  UnLockAni,
}
