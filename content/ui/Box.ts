import type { Box, Place } from './kit/index'
import {
  area,
  bare,
  button,
  check,
  dialog,
  glow,
  holder,
  icon,
  list,
  loader,
  markButton,
  panel,
  part,
  row,
  screen,
  stain,
  steps,
  text,
  theme,
  tile,
  uiPackage,
  use,
  veil,
  well,
} from './kit/index'
import { screenHead } from './kit/itemScreens'
import { appear, MIDDLE, stage } from './kit/results'

const LEVELS = [
  { name: '木宝箱', sign: 'crate', color: '#E8C89A > #A9773F' },
  { name: '铜宝箱', sign: 'coffer', color: '#FFD9B8 > #D07A45' },
  { name: '金宝箱', sign: 'boxSafe', color: '#FFF3B8 > #F5A234' },
]
const LEVEL_PAGES = LEVELS.map((_, i) => String(i + 1))
const STATUS = ['waiting', 'startable', 'unlocking', 'unlocked']

/** The boxes of all levels; the controller's page shows one of them. */
const boxes = (controller: string, size: number, place: Place) =>
  LEVELS.map(({ sign, color }, i) => icon(sign, size, color, { ...place, show: { [controller]: String(i + 1) } }))
const names = (controller: string, place: Place) =>
  LEVELS.map(({ name }, i) => text('', name, { style: 'heading', align: 'center', ...place, show: { [controller]: String(i + 1) } }))

// --- the four slots

const SLOT = { w: 284, h: 420 }
const filled = { box: [...LEVEL_PAGES, 'random'] }
const slotButton = (name: string, words: string, btn: number, style?: 'primary') =>
  button(name, words, { x: 32, y: 328, w: 220, style, touch: false, show: { ...filled, btn } })

const boxItemNew = tile(
  '',
  { ...SLOT, controllers: { box: [...LEVEL_PAGES, 'random', 'empty'], btn: 6, subType: 2 } },
  panel({ at: 'fill', show: filled }),
  well({ at: 'fill', show: { box: 'empty' } }),
  glow(280, { x: 2, y: 20, show: { ...filled, btn: 5 } }),
  ...names('box', { y: 24, w: SLOT.w }),
  ...boxes('box', 160, { x: 62, y: 84 }),
  icon('gift', 160, undefined, { x: 62, y: 84, show: { box: 'random' } }),
  icon('box', 96, 'off', { x: 94, y: 130, alpha: 0.4, show: { box: 'empty' } }),
  text('', '空位', { style: 'heading', color: 'off', y: 250, w: SLOT.w, align: 'center', show: { box: 'empty' } }),
  text('labText', '', { style: 'number', y: 270, w: SLOT.w, align: 'center', show: { box: LEVEL_PAGES }, looks: { btn: { 5: { color: 'accent' } } } }),
  slotButton('btnWait', '等待解锁', 1),
  slotButton('btnFree', '免费领取', 2),
  slotButton('btnSpeed', '加速解锁', 3),
  slotButton('btnStart', '开始解锁', 4),
  slotButton('btnOpen', '打开', 5, 'primary'),
)

const slots = screen(
  { controllers: { c1: 2, ticket: 2, isIOS: 2 } },
  ...screenHead('btnBack', 'box', '宝箱'),
  stage(
    list('lstBox', 'boxItemNew', { x: 48, y: 128, w: 4 * SLOT.w + 48, h: SLOT.h, axis: 'x', gap: 16, select: 'none', scroll: false }),
    text('', '对战获胜可以得到宝箱，同一时间只能解锁一个。', { color: 'dim', x: 48, y: 586, w: 760 }),
    text('', '你有开箱券，可以让宝箱提前打开。', { color: 'accent', x: 48, y: 624, w: 760, show: { ticket: 1 } }),
    button('btnTip', '去对战', { style: 'primary', x: 932, y: 586, w: 300, h: 88, show: { c1: 1 } }),
  ),
)

// --- one box

const buy = (place: Place) =>
  button('btnBuyUnlock', '', {
    ...place,
    w: 220,
    controllers: { type: ['smoney', 'ticket'] },
    parts: [
      text('', '立即打开', { style: 'heading', size: 22, color: theme.words.main, at: 'left', x: 18, w: 92 }),
      icon('smoney', 28, theme.currency.smoney.join(' > '), { at: 'left', x: 116, show: { type: 'smoney' } }),
      icon('key', 28, theme.lamp[1], { at: 'left', x: 116, show: { type: 'ticket' } }),
      text('title', '', { style: 'number', color: '#FFFFFF', at: 'left', x: 150, w: 60 }),
    ],
  })

const actions = (y: number, ad: string, adShown: Place['show']): Box[] => [
  text('labTime', '', { style: 'number', color: 'accent', x: 40, y: y - 52, w: 680, align: 'center' }),
  row(
    { live: true, at: 'top', y, gap: 16 },
    button('btnAD', ad, { w: 220, show: adShown }),
    buy({ show: { status: STATUS.slice(0, 3) } }),
    button('btnUnlock', '60分钟', { style: 'primary', icon: 'unlock', w: 220, show: { status: 'startable' } }),
    button('btnOpen', '打开', { style: 'primary', w: 220, show: { status: 'unlocked' } }),
  ),
]

const single = (title: string, content: Box) =>
  dialog(title, { icon: 'box', close: false, w: 760, h: 480 }, content, markButton('btnClose', 'close', { x: 670, y: 18 }))
const CONTENT = { w: 760, h: 480, opaque: false }

const oneBox = single(
  '宝箱',
  part(
    'comContent2',
    { ...CONTENT, controllers: { status: STATUS, id: LEVEL_PAGES, subType: 2, ad: 2 } },
    panel({ x: 60, y: 120, w: 200, h: 190 }),
    ...boxes('id', 140, { x: 90, y: 144 }),
    ...names('id', { x: 290, y: 124, w: 410 }),
    stain({ x: 290, y: 172, w: 410, h: 138 }),
    icon('money', 36, theme.currency.money[1], { x: 316, y: 194 }),
    text('labGold', '', { style: 'number', x: 368, y: 196, w: 300 }),
    icon('story', 36, theme.brass[2], { x: 316, y: 252 }),
    text('labCard', '', { x: 368, y: 253, w: 300 }),
    ...actions(376, '减少1小时', { status: 'unlocking', ad: 0 }),
  ),
)

const rewards = (age: string, heading: string, x: number) => [
  stain({ x, y: 124, w: 290, h: 180 }),
  text('', heading, { style: 'heading', x, y: 140, w: 290, align: 'center' }),
  text(`labGold${age}`, '', { style: 'number', x, y: 196, w: 290, align: 'center' }),
  text(`labCard${age}`, '', { color: 'dim', x, y: 244, w: 290, align: 'center' }),
]

const upgrade = single(
  '宝箱升级',
  part(
    'comContent',
    { ...CONTENT, controllers: { status: STATUS, ad: 2 } },
    ...rewards('Old', '当前宝箱', 50),
    icon('faster', 44, theme.brass[2], { x: 358, y: 192 }),
    ...rewards('New', '升级之后', 420),
    ...actions(376, '升级开启', { ad: 0 }),
  ),
)

const topLimitBox = tile(
  '',
  { w: 160, h: 180, controllers: { box: LEVEL_PAGES } },
  panel({ at: 'fill' }, text('labText', '', { style: 'label', y: 136, w: 160, align: 'center' })),
  ...boxes('box', 104, { x: 28, y: 18 }),
)

const limit = dialog(
  '宝箱已满',
  { icon: 'box', close: false, w: 780, h: 530 },
  markButton('btnClose', 'close', { x: 690, y: 18 }),
  text('', '宝箱位已满，继续对战将无法获得新的宝箱。', { x: 40, y: 116, w: 700, align: 'center' }),
  list('lstBox', 'topLimitBox', { x: 46, y: 168, w: 688, h: 180, axis: 'x', gap: 16, align: 'center', select: 'none', scroll: false }),
  check('btnNoPrompt', '今日不再提示', { x: 306, y: 356 }),
  button('btnContinue', '继续对战', { x: 154, y: 426, w: 220 }),
  button('btnOpen', '去开宝箱', { style: 'primary', x: 406, y: 426, w: 220 }),
)

// --- opening

const popping = (delay: number) =>
  steps({
    ldrCard: [
      [0, { y: 180, scale: 0.2, alpha: 0 }],
      [delay, { y: 180, scale: 0.2, alpha: 0 }],
      [delay + 0.35, { y: 0, scale: 1, alpha: 1, ease: 'backOut' }],
    ],
    comBox: [
      [0, { scale: 0.9 }],
      [0.3, { scale: 1, ease: 'backOut' }],
    ],
  })

const openingBox = ({ sign, color }: (typeof LEVELS)[number]) =>
  bare(
    520,
    580,
    { transitions: { t0: steps({ comBox: appear(0) }), t1: popping(0.2), t2: popping(0.01) } },
    part('comBox', { x: 80, y: 240, w: 360, h: 360, pivot: MIDDLE, controllers: { card: 2 } }, glow(360), icon(sign, 220, color, { at: 'center' })),
    text('', '剩余', { color: 'dim', x: 400, y: 470 }),
    text('labRemainCount', '', { style: 'title', color: 'accent', x: 454, y: 462, w: 60 }),
    loader('ldrCard', { x: 160, y: 20, w: 200, h: 240, pivot: MIDDLE, touch: true }),
  )

const card = (quality: number) =>
  bare(
    200,
    240,
    {},
    panel({ at: 'fill' }),
    glow(200, {}, theme.quality[quality]),
    part('itemIcon', { x: 37, y: 32, w: 126, h: 126 }, use('box', 'commui/ItemBox')),
    text('labCardName', '', { style: 'heading', size: 24, x: 8, y: 180, w: 184, align: 'center' }),
  )

const opening = screen(
  {},
  veil(...theme.veilReward),
  area('comBg', { at: 'fill' }),
  loader('ldrBox', { at: 'center', y: -40, w: 520, h: 580, touch: true }),
  text('', '点击屏幕打开宝箱', { color: 'dim', at: 'center', y: 280, w: 400, align: 'center', touch: false }),
  holder('comGet', 1, 1, { hidden: true }),
  check('btnJump', '跳过动画', { at: 'bottom-right', x: -40, y: -32 }),
  markButton('comClose', 'close', { at: 'top-right', x: -24, y: 16 }),
)

uiPackage('Box', {
  保险界面: slots,
  宝箱界面: oneBox,
  宝箱升级: upgrade,
  当前宝箱上限: limit,
  宝箱获得界面: opening,
  boxItemNew,
  topLimitBox,
  ...Object.fromEntries(LEVELS.flatMap((level, i) => [0, 1].map((variant) => [`0动画宝箱等级${i + 1}_${variant}`, openingBox(level)]))),
  ...Object.fromEntries([1, 2, 3, 4, 5].map((quality) => [`卡牌等级${quality}`, card(quality)])),
})
