/** The buttons at the right edge, the chat panels and the line in which players type. */
import { BY_CENTRE, hudDisc, hudRich, plate, roundButton } from '../kit/hud'
import type { Box, Part, Place } from '../kit/index'
import {
  area,
  bare,
  button,
  drawing,
  face,
  holder,
  icon,
  input,
  markButton,
  panel,
  part,
  picture,
  row,
  rule,
  SELECTED,
  steps,
  text,
  theme,
  tile,
  UNSELECTED,
  use,
} from '../kit/index'
import { rowFace, wellFace } from '../kit/surfaces'
import { box, disc, path } from '../kit/svg'

// --- the right edge

const cooldown = picture('gray', drawing(56, 56, disc(28, 28, 28, theme.night[0], { alpha: 0.7 })), { at: 'center', fill: 'radial', hidden: true })
/**
 * The bar starts at x 14.5 and is 3 wide, so its middle is 16, in line with the triangle's tip and
 * the dot.
 */
const warningSign = drawing(
  32,
  32,
  path('M16 3L30 28H2Z', '#FF9A7C > #E2553D', { line: '#FFC3A6', width: 1.5 }) +
    box(14.5, 11, 3, 10, 1.5, theme.inkOnLamp) +
    disc(16, 24, 1.8, theme.inkOnLamp),
)
/**
 * Takes a finished sign instead of an icon name, since the danger sign is a drawing of its own.
 * The conditions refer to `roleType` and `isDie`, so the button only works inside a component that
 * declares both, as RightButtonsUI does. `cooldown` comes last to lie over the sign, and it starts
 * hidden.
 */
const signalButton = (name: string, y: number, sign: Box) => roundButton(name, '', { y, show: { roleType: 'team', isDie: 'in' } }, sign, cooldown)

/** A round button that lights up while it is on. */
const roundSwitch = (name: string, place: Place, off: string, on: string) =>
  part(
    name,
    { ...place, w: 64, h: 64, as: 'check' },
    hudDisc(56, 'night', { at: 'center', show: UNSELECTED }),
    hudDisc(56, 'amber', { at: 'center', show: SELECTED }),
    icon(off, 31, undefined, { at: 'center', show: UNSELECTED }),
    icon(on, 31, theme.inkOnLamp, { at: 'center', show: SELECTED }),
  )

/**
 * Three buttons of 64 stacked at y 0, 64 and 128 make up the height of 192. The like button sits
 * at x -64, outside the frame on its left, and shows on page 1 of `showReplyLike`.
 */
const RightButtonsUI = bare(
  64,
  192,
  { opaque: false, controllers: { roleType: ['spectator', 'team', 'alone'], isDie: ['in', 'out'], showReplyLike: 2 } },
  signalButton('btnNote', 0, icon('signal', 31, '#C9F0FF > #4FB3EA', { at: 'center' })),
  signalButton('btnDanger', 64, face(warningSign, { at: 'center', y: -2 })),
  roundSwitch('btnChat', { y: 128 }, 'chat', 'chat'),
  roundButton('btnReplyLike', 'like', { x: -64, style: 'amber', show: { showReplyLike: 1 } }),
)

// --- the panel

const PAGE = { x: 12, y: 68, w: 396 }
/** The panel ends above the ghost's skills on the smallest phones. */
const H = 362
/** Height of the lines, with the bar for writing below them and without it. */
const [SHORT, TALL] = [H - 144, H - 80]
/**
 * The channels on which the writing bar and its two buttons show. Lists on these pages have to use
 * SHORT, which ends at 68 + 218 = 286, above the bar at 294. Pages without the bar can use TALL,
 * which ends at 350.
 */
const WRITTEN = { channel: ['camp', 'entire', 'audience'] }

/**
 * The paper behind the title shows only while the tab is selected, and the words turn from dim to
 * ink with it. `details` is spread last and can override the size. Six tabs of 66 fill the page
 * width of 396 exactly, so a seventh would need narrower ones.
 */
const tab = (name: string, title: string, details: Part = {}, ...boxes: Box[]) =>
  part(
    name,
    { w: 66, h: 56, as: 'radio', ...details },
    face(drawing(62, 44, box(0, 0, 62, 44, 11, `${theme.paper[0]} > ${theme.paper[2]}`)), { at: 'center', show: SELECTED }),
    text('words', title, {
      style: 'heading',
      size: 22,
      at: 'fill',
      w: 66,
      h: 56,
      align: 'center',
      color: 'dim',
      looks: { button: { selected: { color: theme.ink[0] } } },
    }),
    ...boxes,
  )

/**
 * Both dots lie at the same place and the page of `camp` picks one. On the page `none` neither
 * shows. The tab that holds them has to declare that controller.
 */
const campDot = (side: 'human' | 'ghost') => face(drawing(8, 8, disc(4, 4, 4, theme.camp[side])), { x: 53, y: 9, show: { camp: side } })

/**
 * Used in ChatUI and in AudienceChatUI under the same child name, so code can find the bar in
 * either by `btnInputText`.
 */
const writeButton = (place: Place & Box) =>
  tile(
    'btnInputText',
    place,
    face(wellFace, { at: 'fill' }),
    icon('edit', 24, 'dim', { at: 'left', x: 14 }),
    text('', '说点什么…', { at: 'left', x: 48, color: 'dim' }),
  )

/**
 * Two columns fill a page: 194 + 8 + 194 = 396. The 8 between them is in `refX1`, which starts at
 * 202.
 */
const CELL = { w: 194, h: 48 }

/**
 * The holder of 40 leaves 4 above and below it in a cell of 48.
 */
const ChatStickerItem = tile('', CELL, face(rowFace(CELL.h), { at: 'fill' }), holder('box', 40, 40, { at: 'center' }))

/**
 * The three hidden areas draw nothing; they mark the grid. `ref0` is the first cell, `refX1` lies
 * one column further at 202, and `refY1` one row lower at 54, which is a cell of 48 and a gap of
 * 6. The hint shows on page 1 of `noData`.
 */
const ChatStickerPanel = bare(
  PAGE.w,
  TALL,
  { controllers: { noData: 2 } },
  area('ref0', { ...CELL, hidden: true }),
  area('refX1', { ...CELL, x: 202, hidden: true }),
  area('refY1', { ...CELL, y: 54, hidden: true }),
  text('', '还没有装配，去「定制」里挑几个吧', { style: 'hint', at: 'center', show: { noData: 1 } }),
)

/**
 * The frame is 20 wider than the panel, and `hitArea` limits touches to `ground`, so that strip on
 * the right takes none. `channel` decides what lies under the tabs. Its page `system` has no tab
 * and shows no list. Stickers and sprays are two instances of the same panel, told apart by their
 * child names.
 */
const ChatUI = bare(
  // The code puts the right side 12 units over the buttons beside it.
  440,
  H,
  { hitArea: 'ground', controllers: { channel: ['system', 'camp', 'entire', 'audience', 'sticker', 'sprayPaint', 'record'] } },
  panel({ w: 420, h: H }),
  area('ground', { w: 420, h: H }),
  row(
    { x: 12, y: 6, gap: 0, live: true },
    tab('tabCamp', '阵营', { controllers: { camp: ['none', 'human', 'ghost'] } }, campDot('human'), campDot('ghost')),
    tab('tabEntire', '全场'),
    tab('tabAudience', '观众'),
    tab('tabSticker', '表情'),
    tab('tabSprayPaint', '喷漆'),
    tab('tabRecord', '记录'),
  ),
  rule(PAGE.w, { x: PAGE.x, y: 61 }),
  holder('quickListContainer', PAGE.w, SHORT, { x: PAGE.x, y: PAGE.y, show: { channel: ['camp', 'entire'] } }),
  text('', '这里的话会说给观战的人听', { ...PAGE, y: 180, style: 'hint', align: 'center', show: { channel: 'audience' } }),
  use('stickerPanel', 'ChatStickerPanel', { ...PAGE, show: { channel: 'sticker' } }),
  use('sprayPaintPanel', 'ChatStickerPanel', { ...PAGE, show: { channel: 'sprayPaint' } }),
  holder('recordListContainer', PAGE.w, TALL, { x: PAGE.x, y: PAGE.y, show: { channel: 'record' } }),
  writeButton({ x: 12, y: H - 68, w: 264, h: 56, show: WRITTEN }),
  roundButton('btnSpeechToText', 'voice', { x: 282, y: H - 72, show: WRITTEN }),
  roundSwitch('btnBlock', { x: 348, y: H - 72, show: WRITTEN }, 'exposed', 'unseen'),
)

const AudienceChatUI = bare(
  300,
  80,
  {},
  plate({ at: 'fill', w: 300, h: 80 }),
  writeButton({ x: 12, y: 12, w: 210, h: 56 }),
  roundButton('btnSpeechToText', 'voice', { x: 228, y: 8 }),
)

/**
 * The face is 50 high in an item of 56, which leaves a gap of 6 below each line when items are
 * stacked.
 */
const ChatQuickListItem = bare(
  PAGE.w,
  56,
  { as: 'label', controllers: { c1: ['up', 'down'] } },
  face(rowFace(50), { w: PAGE.w, h: 50, looks: { c1: { down: { color: '#9A9AB0' } } } }),
  text('title', '', { x: 16, w: PAGE.w - 32, h: 50, looks: { c1: { down: { color: theme.words.accent } } } }),
)

/** As high as its words and the room below them, most of which the next line covers. */
const ChatRecordListItem = bare(
  PAGE.w,
  84,
  { grow: 'h' },
  text('txtName', '', { x: 4, w: 82, size: 20, h: 26, color: 'accent' }),
  text('txtContent', '', { x: 88, w: 308, size: 20, grow: true }),
  area('', { y: 26, w: PAGE.w, h: 58, follow: { txtContent: 'top-bottom' } }),
)

/**
 * The steps address the child `uiCom`, which is why ChatInputUI wraps all its boxes in one part of
 * that name. Renaming the part would leave the transition without a target.
 */
const fadeAway = steps({
  uiCom: [
    [0, { alpha: 1 }],
    [0.2, { alpha: 0 }],
  ],
})

const ChatInputUI = bare(
  760,
  88,
  { ...BY_CENTRE, transitions: { hide: fadeAway } },
  part(
    'uiCom',
    { w: 760, h: 88 },
    panel({ at: 'fill', w: 760, h: 88 }),
    input('txtInput', '说点什么…', { x: 12, y: 12, w: 524 }),
    button('btnOK', '发送', { x: 548, y: 12, w: 128, style: 'primary' }),
    markButton('btnClose', 'close', { x: 682, y: 8 }),
  ),
)

/**
 * The keys are the names by which other items refer to these: ChatUI asks for 'ChatStickerPanel'
 * as a string, so a key and such strings have to change together.
 */
export const items = {
  RightButtonsUI,
  ChatStickerItem,
  ChatStickerPanel,
  ChatUI,
  AudienceChatUI,
  ChatQuickListItem,
  ChatRecordListItem,
  ChatInputUI,
  BattleChatRecordUI: holder('', 280, 26),
  ChatRecordItem: bare(280, 26, { opaque: false }, hudRich('title', `[color=${theme.words.accent}]{name}：[/color]{msg}`)),
}
