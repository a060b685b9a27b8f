/** What stands in a world line in place of words. Those that can be tapped have a brass line. */
import type { Box, Part } from '../kit/index'
import { bare, drawing, face, holder, icon, named, part, pictureHolder, rich, row, text, theme } from '../kit/index'
import { levelMarks } from '../kit/profile'
import { gradeBadge } from '../kit/social'
import { box, mark, marks } from '../kit/svg'
import { TITLE_EMBLEM } from '../kit/titleArt'

/**
 * Width of every card below. The holder shareBox in rows.ts is 500 wide as well, so change both
 * together.
 */
const W = 500
/** The client shows a skin's portrait at nine tenths of its size. */
const PORTRAIT = 36
const { brass, night } = theme

/**
 * The corners have a radius of 14 and the slices are 16 deep, so stretching to a card's size
 * touches only the 16 units in the middle and the rounding keeps its shape.
 */
const ground = (name: string, line: string) =>
  drawing(48, 48, box(0, 0, 48, 48, 14, '#2A366A > #1B244C', { line, width: 2 }), { name, slice: [16, 16, 16, 16] })
const [tappable, quiet] = [ground('card.brass', brass[1]), ground('card', night[5])]
const onward = drawing(20, 20, mark(marks.next, 0, 0, 20, brass[1]), { name: 'onward' })

/**
 * An empty action picks the quiet ground and leaves out the call. Any other gives the brass
 * ground, with the words and the arrow added last, above the card's own boxes.
 */
function card(h: number, action: string, controllers: Part['controllers'], ...boxes: Box[]): Box {
  const call = [text('', action, { style: 'heading', size: 22, color: 'accent', at: 'right', x: -34 }), face(onward, { at: 'right', x: -12 })]
  return bare(W, h, { controllers }, face(action ? tappable : quiet, { at: 'fill' }), ...boxes, ...(action ? call : []))
}

/**
 * Ends at 408. Two characters of size 22 that end at 466 begin near 422, so a long name stays
 * clear of the call.
 */
const heading = (name: string, words = '') => text(name, words, { style: 'heading', size: 24, x: 108, y: 16, w: 300 })
const sides = { roleTypeC: 3 }

/**
 * Page 1 of showC puts the grade and its name at the lower left, page 2 the equipment figure; page
 * 0 shows neither. The message ends at 412, before the action's words, while the camp line above
 * may run to 484. The portrait is enlarged from 36 to 72 by its scale.
 */
const convene = (action: string) =>
  card(
    136,
    action,
    {
      camp: named('1', '2'),
      showC: 3,
      ...sides,
    },
    holder('chatIcomCom', W, 136, { hidden: true }),
    holder('box', PORTRAIT, PORTRAIT, { x: 18, y: 14, scale: 72 / PORTRAIT }),
    // So large that its step can be read on a phone.
    gradeBadge('gradeStar', 56, { x: 46, y: 44, show: { showC: 1 } }),
    text('txtDan', '', { style: 'hint', x: 10, y: 98, w: 88, align: 'center', show: { showC: 1 } }),
    icon('equip', 22, 'accent', { x: 16, y: 100, show: { showC: 2 } }),
    text('txtDegree', '', { style: 'hint', color: 'accent', x: 42, y: 98, w: 62, show: { showC: 2 } }),
    rich('labCamp', '', { style: 'heading', size: 22, x: 108, y: 12, w: 376, touch: false }),
    text('msgTxt', '', { size: 20, x: 108, y: 52, w: 304 }),
    text('starTxt', '', { style: 'hint', x: 108, y: 98, w: 232 }),
    text('lastTxt', '', { style: 'hint', x: 344, y: 98, w: 142, align: 'right' }),
  )

/**
 * The four share cards are 108 high, like shareBox in rows.ts. In ShareTitleCom page 1 of rankC
 * shows titleRank from 104 to 192, and titleName moves from 108 to 192 to make room.
 */
export const cards = {
  MsgConveneLeft: convene('加入'),
  MsgConveneRight: convene('返回'),

  ShareAchCom: card(
    108,
    '',
    { levelC: 6 },
    holder('box', 80, 80, { x: 14, y: 14 }),
    holder('achNamePos', 240, 36, { x: 108, y: 14 }),
    rich('txtContent', '', { size: 20, color: 'dim', x: 108, y: 58, w: 376 }),
  ),

  ShareTitleCom: card(
    108,
    '',
    { rankC: 2 },
    // The code makes the picture smaller.
    pictureHolder('box', 0.7 * TITLE_EMBLEM, 84, { x: 12, y: 12 }),
    text('', '我的称号', { style: 'hint', x: 108, y: 12 }),
    holder('titleRank', 88, 48, { x: 104, y: 44, show: { rankC: 1 } }),
    holder('titleName', 200, 48, { x: 108, y: 44, looks: { rankC: { 1: { x: 192 } } } }),
    levelMarks('txtLvSymbol', { at: 'right', x: -12, w: 116 }),
    holder('itemBox', 84, 84, { x: 12, y: 12 }),
  ),

  ShareEquipDegreeCom: card(
    108,
    '查看',
    sides,
    part('roleBox', { x: 16, y: 16, w: 76, h: 76, opaque: false }, holder('box', PORTRAIT, PORTRAIT, { scale: 76 / PORTRAIT })),
    heading('txtName'),
    text('', '装备完成度', { size: 20, color: 'dim', x: 108, y: 58 }),
    text('txtDegree', '', { style: 'number', color: 'accent', x: 218, y: 57, w: 160 }),
  ),

  ShareActivityCom: card(
    108,
    '试试',
    {},
    icon('luck', 68, undefined, { x: 20, y: 20 }),
    heading('', '妙趣套娃'),
    row(
      { x: 108, y: 58, gap: 6, live: true },
      text('', '我连开了', { size: 20, color: 'dim' }),
      text('txtCount', '0', { style: 'number', color: 'accent' }),
      text('', '次', { size: 20, color: 'dim' }),
    ),
  ),
}
