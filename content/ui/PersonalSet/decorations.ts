/*
 * Builds the decoration pages, one for each kind, from two shared makers. kindPage makes a page
 * with a list on the left and the chosen piece on the right, and cell makes the item of that list.
 * The two meet by name: the page for Head asks for DecorateHeadItem, so both have to be exported
 * under matching words. What differs between kinds is the holder for the picture and the sample in
 * the preview. UnLockAni, DecorateCom and HeadItemCom stand apart from that scheme.
 */
import { skinLooks } from '#content/skinLooks'
import type { Box, Part } from '../kit/index'
import {
  bare,
  button,
  chosen,
  figure,
  glow,
  holder,
  icon,
  list,
  listRow,
  panel,
  paper,
  part,
  redDot,
  rule,
  sealWord,
  steps,
  tag,
  text,
  theme,
  well,
} from '../kit/index'
import { tabPage } from './page'

/**
 * Three cells and two gaps of 16 make 3 * 180 + 2 * 16 = 572, the width of the list in kindPage. A
 * change here has to keep that sum.
 */
const CELL = { w: 180, h: 176 }
/**
 * Leaves a gap of 16 after the list panel, which is 620 wide.
 */
const DETAIL = { x: 636, w: 400 }
/**
 * The position of a word is the state of the page that shows it, and the greyed states below are
 * given by number. New words belong at the end, or those numbers and the states set by code shift.
 */
const ACTIONS = ['前往获取', '佩戴', '佩戴中', '已绝版', '解锁', '暂不可得']
/** Those that do nothing look disabled. */
const actionLooks = Object.fromEntries(ACTIONS.map((words, state) => [state, { text: words, gray: [2, 3, 5].includes(state) }]))

/** `art` has the upper 128 units of the cell. */
function cell(art: Box, controllers: Part['controllers'] = {}): Box {
  // isLocked has three states: 0 open, 1 locked, with a lock and a faded title, and 2 ready to
  // unlock, with a tag. state 1 marks the piece in use, while the frame follows the selection of
  // the radio button, so a piece can be selected without being worn. Controllers passed in are
  // added to these and would replace one of the same name.
  return bare(
    CELL.w,
    CELL.h,
    { as: 'radio', controllers: { state: 2, isLocked: 3, isNew: 2, ...controllers } },
    well({ x: 6, y: 6, w: CELL.w - 12, h: CELL.h - 12 }),
    art,
    text('title', '', { style: 'label', x: 10, y: 132, w: CELL.w - 20, align: 'center', looks: { isLocked: { 1: { color: theme.words.off } } } }),
    part('lockLoader', { x: 10, y: 6, w: CELL.w - 20, h: 128, opaque: false, optional: true }),
    icon('lock', 28, 'dim', { x: 14, y: 14, show: { isLocked: 1 } }),
    tag('', '可解锁', 'time', { x: 94, y: 12, show: { isLocked: 2 } }),
    sealWord('用', 32, { x: 12, y: 12, show: { state: 1 } }),
    redDot({ x: 156, show: { isNew: 1 } }),
    chosen({ x: 3, y: 3, w: CELL.w - 6, h: CELL.h - 6, flat: true, touch: false, show: { button: 'selected' } }),
  )
}

/**
 * Centres the holder across the cell and on y 72. A holder of 88 by 88 lands at x 46, y 28 and
 * ends at 116, above the title at 132; one taller than 120 would touch it.
 */
const art = (name: string, w: number, h: number, looks?: Part['looks']) => holder(name, w, h, { x: (CELL.w - w) / 2, y: 72 - h / 2, looks })
/** In the dark window of the paper, 352 x 256. */
const preview = (name: string, w: number, h: number) => holder(name, w, h, { at: 'center' })
/**
 * Words shown in the preview. With an empty string it is a place for code to fill.
 */
const sample = (name: string, words: string) => text(name, words, { at: 'center', w: 260, align: 'center' })

function kindPage(word: string, ...shown: Box[]): Box {
  // The pieces in `shown` lie over the ground of the preview and are clipped to 352 by 256. The
  // button gets its words and its greyness from the state of the page, so setting that one
  // controller changes both.
  const { x, w } = DETAIL
  return tabPage(
    { cut: { x: 300, y: 490 }, controllers: { state: ACTIONS.length } },
    panel({ w: 620, h: 592 }),
    list('lstList', `Decorate${word}Item`, { x: 24, y: 16, w: 572, h: 560, columns: 3, gap: 16 }),
    paper(
      { x, w, h: 592 },
      part(
        '',
        { x: 24, y: 24, w: 352, h: 256, on: 'night', clip: true },
        well({ w: 352, h: 256 }),
        well({ w: 352, h: 256 }),
        well({ w: 352, h: 256 }),
        ...shown,
      ),
      text('txtName', '', { style: 'dialog', x: 24, y: 296, w: 352, align: 'center' }),
      rule(352, { x: 24, y: 354 }),
      text('', '有效期', { color: 'dim', x: 32, y: 370 }),
      text('txtLimit', '', { x: 136, y: 370, w: 236 }),
      text('', '获取途径', { color: 'dim', x: 32, y: 410 }),
      text('txtWay', '', { x: 136, y: 413, w: 236, h: 70 }),
      button('btnGet', '', { style: 'primary', x: 70, y: 496, w: 260, looks: { state: actionLooks } }),
    ),
  )
}

/**
 * The light grows and is brightest at 0.45, when the padlock begins to fade out and swell. The
 * label bomb marks that same moment, so if the timing of the light moves, the label has to move
 * with it.
 */
const burst = steps(
  {
    light: [
      [0, { scale: 0.3, alpha: 0 }],
      [0.45, { scale: 1, alpha: 1 }],
      [0.9, { scale: 1.5, alpha: 0 }],
    ],
    padlock: [
      [0, { alpha: 1, scale: 1 }],
      [0.45, { alpha: 1, scale: 1.3 }],
      [0.6, { alpha: 0, scale: 1.8 }],
    ],
  },
  { bomb: 0.45 },
)

/**
 * The glow and the padlock are both centred on 80, 80 and have their pivots in the middle, so the
 * scaling in burst spreads evenly from one point. Their names are the ones that burst animates.
 */
const UnLockAni = bare(
  160,
  160,
  { opaque: false, transitions: { t0: burst } },
  glow(200, { x: -20, y: -20, pivot: [0.5, 0.5] }, theme.lamp[0], 'light'),
  part('padlock', { x: 48, y: 48, pivot: [0.5, 0.5], opaque: false }, icon('unlock', 64)),
)

/**
 * One row item for several kinds: type 1 shows a portrait, 2 a bubble, 3 and 4 a line of text, and
 * 0 none of these. The mark for use and the lock share the top left corner, so state and isLocked
 * should not both be 1.
 */
const HeadItemCom = listRow(
  236,
  176,
  { controllers: { type: 5, state: 2, isLocked: 2 } },
  holder('iconHeadCom', 72, 72, { x: 82, y: 10, show: { type: 1 } }),
  holder('iconFrameCom', 180, 56, { x: 28, y: 18, show: { type: 2 } }),
  text('chatTxt', '默认', { style: 'hint', x: 184, y: 8 }),
  text('barrageTxt', '', { y: 30, w: 236, align: 'center', show: { type: 3 } }),
  text('chatTxt2', '今晚一起点灯吗？', { y: 30, w: 236, align: 'center', show: { type: 4 } }),
  text('nameTxt', '', { style: 'label', y: 88, w: 236, align: 'center' }),
  text('timeTxt', '', { style: 'hint', y: 116, w: 236, align: 'center' }),
  text('srcTxt', '', { style: 'hint', x: 8, y: 142, w: 220, align: 'center' }),
  sealWord('用', 32, { x: 8, y: 8, show: { state: 1 } }),
  icon('lock', 28, 'dim', { x: 8, y: 8, show: { isLocked: 1 } }),
)

/**
 * Four columns of the same item, 266 units apart and 236 wide, which leaves gaps of 30. They are
 * told apart by the names of their lists.
 */
const DecorateCom = tabPage(
  {},
  ...['headList', 'chatList', 'barrageList', 'chatColorList'].map((name, i) => list(name, 'HeadItemCom', { x: i * 266, w: 236, h: 592, select: 'none' })),
)

/**
 * The Flow frame is 424 high in a window of 256, so the clip hides 84 units at the top and at the
 * bottom and leaves the middle. DecorateFlowItem is the one cell with an extra controller,
 * isGrayC, which greys its picture without touching the lock.
 */
export const decorationItems = {
  DecorateHeadCom: kindPage('Head', glow(300, { at: 'center', alpha: 0.25 }), preview('iconHeadCom', 160, 160)),
  DecorateHeadItem: cell(art('iconHeadCom', 88, 88)),
  DecorateChatBubbleCom: kindPage('ChatBubble', preview('iconFrameCom', 280, 72), sample('', '今晚一起点灯吗？')),
  DecorateChatBubbleItem: cell(art('iconFrameCom', 128, 48)),
  DecorateBarrageCom: kindPage('Barrage', sample('txtColor', '')),
  DecorateBarrageItem: cell(art('comIcon', 96, 72)),
  DecorateChatColorCom: kindPage('ChatColor', sample('txtChat', '今晚一起点灯吗？')),
  DecorateChatColorItem: cell(art('comIcon', 72, 72)),
  DecorateFlowCom: kindPage('Flow', figure(skinLooks[10101], 0.7, { x: 170, y: 236 }), preview('iconFrameCom', 188, 424)),
  DecorateFlowItem: cell(art('iconFrameCom', 80, 80, { isGrayC: { 1: { gray: true } } }), { isGrayC: 2 }),
  DecoratePaintCom: kindPage('Paint', preview('iconCom', 224, 224)),
  DecoratePaintItem: cell(art('iconFrameCom', 96, 96)),
  UnLockAni,
  DecorateCom,
  HeadItemCom,
}
