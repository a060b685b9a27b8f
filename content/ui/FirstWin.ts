/*
 * Builds the daily exchange of presents after a first win: the main screen, a popup to send a
 * present and one for a present received. The main screen stacks a line of news, the page with the
 * sender's record and the present, and a layer of tips on top. Which state shows is chosen by
 * controllers: "open" on the page for the closed or open present, "c1" on the tips for the
 * message, and another "c1" in the popup for the way to answer. The item for a present is built
 * twice, once for the list and once for the popup.
 */
import { ItemSubType } from '#common/define/Enums'
import { popup } from './kit/activity'
import {
  bare,
  button,
  chosen,
  fade,
  glow,
  holder,
  icon,
  iconButton,
  input,
  list,
  named,
  page,
  panel,
  paper,
  part,
  redDot,
  screen,
  screenHead,
  stain,
  steps,
  tag,
  text,
  theme,
  tile,
  uiPackage,
  use,
  veil,
  well,
} from './kit/index'

/**
 * The pages of subType are named by the numbers of the enum, but the tags are shown by position: 1
 * is DaoJu, 2 is GuiJu, and page 0, "other", has no tag. Reordering the names would therefore swap
 * the tags. The tags and the frame take no touch, so a click on them still goes to the item.
 */
const gift = () =>
  bare(
    128,
    156,
    { as: 'button', on: 'paper', controllers: { sel: 2, subType: named('other', String(ItemSubType.DaoJu), String(ItemSubType.GuiJu)) } },
    holder('box', 104, 104, { x: 12, y: 12, optional: true }),
    chosen({ x: 8, y: 8, w: 112, h: 112, touch: false, show: { sel: 1 } }),
    tag('', '道具', 'plain', { x: 4, show: { subType: 1 }, touch: false }),
    tag('', '诡具', 'plain', { x: 4, show: { subType: 2 }, touch: false }),
    tag('', '已选', 'done', { x: 66, y: 92, show: { sel: 1 }, touch: false }),
    text('labName', '', { size: 20, y: 124, w: 128, align: 'center' }),
  )
/** One to choose, and the one that was received. */
const [GiftItem, received] = [gift(), gift()]

/**
 * One run of t0 lasts 4 seconds: the words come in by 0.3, stay until 3.7 and are gone at 4. The
 * strip and its icon are not part of it and stay in view.
 */
const broadcast = bare(
  900,
  48,
  {
    cut: { x: 880 },
    transitions: {
      t0: steps({
        labBro: [
          [0, { alpha: 0 }],
          [0.3, { alpha: 1 }],
          [3.7, { alpha: 1 }],
          [4, { alpha: 0 }],
        ],
      }),
    },
  },
  well({ at: 'fill' }),
  icon('call', 26, 'accent', { at: 'left', x: 16 }),
  text('labBro', '', { size: 20, at: 'left', x: 56, w: 820 }),
)

/** Pages 1 to 5 of the tip, and the button that each has. */
const TIPS = [
  ['btnBack1', '每天首次获胜后，可以给镇上的人送一份礼物。\n送出之后，就能打开别人送给你的那一份。\n送礼不花钱，每天一次。'],
  ['btnBack2', '今天还没有获胜。\n赢下一局，再来送礼物吧。'],
  ['btnBack3', '今天已经送过礼物了。'],
  ['btnBack4', '这份礼物还打不开。\n赢下一局并送出礼物后，就能打开了。'],
  ['btnSendNow', '礼尚往来。\n先送出一份礼物，才能打开这一份。'],
]

/**
 * Page 0 of c1 shows nothing, and the tip at index i belongs to page i + 1, so btnSendNow at index
 * 4 is on page 5. The layer covers the whole screen and is not opaque, to leave the page below
 * usable while no tip is up. The first text has three lines and starts higher, at 44 in place of
 * 64.
 */
const comTip = part(
  'comTip',
  { at: 'fill', w: 1280, h: 720, opaque: false, controllers: { c1: 6 } },
  part('', { at: 'fill', w: 1280, h: 720, show: { c1: [1, 2, 3, 4, 5] } }, veil(theme.veil[0], theme.veil[1])),
  paper(
    { at: 'center', w: 680, h: 300, show: { c1: [1, 2, 3, 4, 5] } },
    ...TIPS.flatMap(([name, words], i) => [
      text('', words, { size: 24, x: 40, y: i === 0 ? 44 : 64, w: 600, align: 'center', show: { c1: i + 1 } }),
      button(name, name === 'btnSendNow' ? '去送礼' : '知道了', { style: 'primary', at: 'bottom', y: -40, w: 220, show: { c1: i + 1 } }),
    ]),
  ),
)

/**
 * Gives the turns -8, 8, -6, 6 and 0 at 0, 0.15, 0.3, 0.45 and 0.6 seconds. The last one has to be
 * 0, or the present would stay askew.
 */
const shake = steps({ '': [-8, 8, -6, 6, 0].map((turn, i): [number, { turn: number }] => [0.15 * i, { turn }]) })

const record = (caption: string, name: string, y: number) => [
  text('', caption, { color: 'dim', x: 96, y }),
  text(name, '', { style: 'number', x: 200, y, w: 104, align: 'right' }),
]

/**
 * The panels fill the width: 400 + 16 + 484 = 900. The closed and the open present share one place
 * and swap by "open". The red dot stands in a part of its own, so it neither vanishes with one of
 * them nor shakes with the open one.
 */
const comPage = part(
  'comPage',
  { x: 190, y: 182, w: 900, h: 500, cut: { x: 'even', y: 'even' }, controllers: { open: 2 }, transitions: { t1: fade(1, 0), show: fade(0, 1) } },
  panel(
    { w: 400, h: 500 },
    part(
      'comTitle',
      { y: 28, w: 400, h: 36, controllers: { sex: 3 } },
      ...['一位灯客', '他', '她'].map((who, sex) => text('', `${who}给你留了礼物`, { style: 'heading', w: 400, align: 'center', show: { sex } })),
    ),
    part('comHead', { x: 140, y: 100, w: 120, h: 120 }),
    ...record('对局', 'labTotalGameCnt', 258),
    ...record('获胜', 'labWinCnt', 304),
    button('btnChange', '换一位', { at: 'bottom', y: -44, w: 200 }),
  ),
  panel(
    { x: 416, w: 484, h: 500 },
    glow(380, { x: 52, y: 10, touch: false }),
    tile('btnGift', { x: 132, y: 90, w: 220, h: 220, show: { open: 0 } }, icon('gift', 220)),
    tile('btnGiftOpen', { x: 132, y: 90, w: 220, h: 220, pivot: [0.5, 0.5], transitions: { t0: shake }, show: { open: 1 } }, icon('cofferOpen', 220)),
    // As large as the present, to stay at its corner.
    part('', { x: 132, y: 90, w: 220, h: 220, opaque: false, touch: false }, redDot({ x: 170, y: 16 }, 'imgDot')),
    text('', '送出一份，打开一份', { color: 'dim', y: 326, w: 484, align: 'center', show: { open: 0 } }),
    text('', '今天的礼物已经收下了', { color: 'good', y: 326, w: 484, align: 'center', show: { open: 1 } }),
    button('btnSend', '送礼物', { style: 'primary', at: 'bottom', y: -32, w: 300, h: 88 }),
  ),
)

/**
 * The order is the order of drawing, so comTip comes last to lie over the page. The news ends at
 * 114 + 48 = 162, which leaves 20 above comPage.
 */
const FirstWinUI = screen(
  { cut: { x: 640, y: 400 } },
  page(),
  ...screenHead('btnClose', 'gift', '每日首胜'),
  iconButton('btnHelp', 'help', '', { at: 'top-right', x: -24, y: 16 }),
  use('comBrocast', broadcast, { x: 190, y: 114 }),
  comPage,
  comTip,
)

/**
 * The list does not scroll, so its width sets the limit: six presents take 6 * 128 + 5 * 12 = 828
 * of the 840, and a seventh would not fit.
 */
const SendGiftUI = popup(
  '送出礼物',
  { icon: 'gift', w: 920, h: 520 },
  list('lstGift', 'GiftItem', { axis: 'x', align: 'center', x: 40, y: 118, w: 840, h: 156, gap: 12, select: 'none', scroll: false }),
  text('', '留言', { style: 'label', color: 'dim', x: 60, y: 316 }),
  input('txtContent', '写一句话', { x: 124, y: 298, w: 560 }),
  button('btnRand', '换一句', { x: 700, y: 298, w: 160 }),
  button('btnSend', '送出', { style: 'primary', at: 'bottom', y: -40, w: 240 }),
)

/**
 * Shared by the three answers. At x -126 and 126 the pair on page 0 has a gap of 252 - 220 = 32,
 * and the single button of page 1 keeps the middle.
 */
const ACTION = { at: 'bottom', y: -40, w: 220 } as const

const GetGiftUI = popup(
  '收到礼物',
  { icon: 'gift', w: 680, h: 440, controllers: { c1: 2 } },
  use('comGift', received, { x: 56, y: 122 }),
  stain(
    { x: 212, y: 134, w: 420, h: 132 },
    text('', '对方的留言', { style: 'hint', x: 24, y: 18 }),
    text('labContent', '', { style: 'heading', x: 24, y: 60, w: 372 }),
  ),
  button('btnNoFollow', '收下', { ...ACTION, x: -126, show: { c1: 0 } }),
  button('btnFollow', '关注并答谢', { ...ACTION, x: 126, style: 'primary', show: { c1: 0 } }),
  button('btnChat', '私聊答谢', { ...ACTION, style: 'primary', show: { c1: 1 } }),
)

// The last two keys are the names under which these items are registered, though the code here
// calls them "received" and "broadcast".
uiPackage('FirstWin', { FirstWinUI, SendGiftUI, GetGiftUI, GiftItem, 物品: received, 广播: broadcast })
