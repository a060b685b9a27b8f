/*
 * Builds the chest screens: the four slots, the dialogs for one chest, for an upgrade and for full
 * slots, and the opening scene. Chest levels count from 1 in controller pages and component names,
 * but from 0 in CHESTS and in calls to `chest`. Lists and loaders find their items by name, so
 * strings such as `Chest1` or `boxItemNew` have to match the keys given to uiPackage. Within a
 * slot, `box` says what it holds and `btn` how far the unlocking has come.
 */
import { CHEST, CHESTS, chest, noChest } from './kit/chests'
import type { Box, Place } from './kit/index'
import {
  area,
  bare,
  button,
  check,
  chosen,
  deeperVeil,
  dialog,
  drawing,
  face,
  glow,
  group,
  holder,
  icon,
  list,
  loader,
  markButton,
  moneyPlace,
  named,
  page,
  panel,
  part,
  row,
  screen,
  screenHead,
  stain,
  steps,
  text,
  theme,
  tile,
  uiPackage,
  well,
} from './kit/index'
import { appear, MIDDLE, stage } from './kit/results'
import { sign } from './kit/signs'
import { box, disc, path, softDisc } from './kit/svg'

/**
 * Page "1" stands for chest(0), page "2" for chest(1), and so on.
 */
const LEVEL_PAGES = CHESTS.map((_, i) => String(i + 1))
/**
 * The order matters: `actions` takes the first three as the states in which a chest can still be
 * opened early.
 */
const STATUS = ['waiting', 'startable', 'unlocking', 'unlocked']

/** The boxes of all levels; the controller's page shows one of them. */
const boxes = (controller: string, size: number, place: Place) =>
  LEVEL_PAGES.map((page, i) => face(chest(i), { ...place, w: size, h: (size * CHEST.h) / CHEST.w, show: { ...place.show, [controller]: page } }))
/**
 * All names share one place, and the controller's page leaves one of them visible.
 */
const names = (controller: string, place: Place & { align?: 'center' }) =>
  CHESTS.map(({ name }, i) => text('', name, { style: 'heading', ...place, show: { [controller]: String(i + 1) } }))

// --- the four slots

const SLOT = { w: 292, h: 530 }
/**
 * The y of the shelf's upper edge within a slot. The niche, the chests, the gift and the screen's
 * battle button are all placed from it.
 */
const SHELF = 366
/**
 * Every page but 'empty'. Whatever spreads this into its `show` vanishes from an empty slot.
 */
const filled = { box: [...LEVEL_PAGES, 'random'] }
/**
 * Pages of `btn`. Pages 1 to 5 each have a button of their own; page 0 has none.
 */
const OPEN = 5
const UNLOCKING = 3
/**
 * Touch is off, so a tap on the button goes to the slot's tile as a whole. At x 24 and 244 wide it
 * leaves 24 on either side of the 292.
 */
const slotButton = (name: string, words: string, btn: number, style?: 'primary') =>
  button(name, words, { x: 24, y: 446, w: 244, style, touch: false, show: { ...filled, btn } })

/** Above each niche: lit when its box can be opened, half lit while it is being unlocked. */
const lamp = (light: 'out' | 'half' | 'lit', show: Place['show']) => {
  // The lantern's body, reaching from y 20 down to y 66.
  const body = 'M33 20C10 24 10 62 33 66H65C88 62 88 24 65 20Z'
  const [from, to] = theme.lamp.slice(0, 2)
  const fill = light === 'lit' ? `${from} > ${theme.lamp[2]}` : `${theme.night[5]} > ${theme.night[3]}`
  // The clip begins at y 42, so only the lower half of the body gets the bright fill.
  const half = `<clipPath id="half"><rect x="0" y="42" width="98" height="40"/></clipPath><g clip-path="url(#half)">${path(body, `${to} > ${theme.lamp[2]}`)}</g>`
  // Drawn from back to front: halo, cord, body, the light inside, then the caps and the tassel. A
  // state without a halo or inner light adds an empty string.
  const drawn = [
    light === 'out' ? '' : softDisc(49, 44, 49, 46, theme.lamp[1], light === 'lit' ? 0.7 : 0.35),
    path('M49 0V18', 'none', { line: theme.brass[1], width: 2 }),
    path(body, fill, { line: theme.brass[2], width: 1.5 }),
    light === 'half' ? half : light === 'lit' ? softDisc(49, 43, 22, 20, '#FFFDF0', 0.9) : '',
    box(30, 15, 38, 6, 3, `${theme.brass[1]} > ${theme.brass[2]}`),
    box(32, 65, 34, 6, 3, `${theme.brass[1]} > ${theme.brass[2]}`),
    box(47, 71, 4, 12, 2, theme.seal[0]),
  ]
  // The state is part of the name, so the three drawings stay apart.
  return face(drawing(98, 92, drawn.join(''), { name: `niche.lamp.${light}` }), { x: 97, y: 2, show })
}

/** An arch over a shelf. */
const niche = (isLit: boolean, show: Place['show']) => {
  const line = isLit ? theme.lamp[1] : theme.brass[2]
  // A board 18 high with a bright edge on top and a shadow of 22 below it. Together they make the
  // 40 that the drawing is taller than SHELF.
  const shelf = `${box(2, SHELF, 288, 18, 0, '#A9773F > #5A3A1C')}${box(2, SHELF, 288, 2, 0, theme.brass[1], { alpha: 0.7 })}${box(2, SHELF + 18, 288, 22, 0, '#05070F', { alpha: 0.3 })}`
  // A lit niche gets a warm wash, a warm disc and a wide glow; an unlit one only a faint night
  // disc.
  const light = isLit
    ? `${box(0, 0, SLOT.w, SHELF, 0, '#5A3350 > #6A4030', { alpha: 0.5 })}${disc(146, 202, 124, '#B97F44 > #6E4638', { alpha: 0.6 })}${softDisc(146, 230, 190, 200, theme.lamp[1], 0.4)}`
    : disc(146, 202, 124, `${theme.night[4]} > ${theme.night[2]}`, { alpha: 0.5 })
  const arch = disc(146, 202, 125, 'none', { line, width: 2.5, lineAlpha: 0.7 }) + disc(146, 202, 136, 'none', { line, width: 1, lineAlpha: 0.35 })
  // The glow is centred at y 230 and reaches 200 down, to 430, well past the shelf at 366. The
  // clip keeps it inside the niche, and the shelf is added after it, unclipped.
  const cut = `<clipPath id="cut"><rect x="2" y="2" width="288" height="${SHELF}"/></clipPath><g clip-path="url(#cut)">${light}${arch}</g>`
  return face(drawing(SLOT.w, SHELF + 40, cut + shelf, { name: `niche.${isLit}` }), { show })
}

/** Its feet stand on the shelf. */
const onShelf = { x: 30, y: SHELF + 4 - 236 }
/**
 * Every page of `btn` except OPEN, for which the lit niche and the opened chest take over.
 */
const usual = { btn: [0, 1, 2, 3, 4] }

/**
 * One slot of the screen. On the `btn` pages in `usual` the closed chest comes from ldrIcon by its
 * `Chest` name; on OPEN the loader hides and an opened chest stands in the same spot. A 'random'
 * slot shows the gift icon on every page. The lamps look at `btn` alone, so an empty slot needs
 * page 0 to keep its lamp out. The lamp is lit both for a free chest (2) and for one ready to open
 * (5).
 */
const boxItemNew = tile(
  '',
  { ...SLOT, controllers: { box: named(...LEVEL_PAGES, 'random', 'empty'), btn: 6 } },
  panel({ at: 'fill', show: filled }),
  well({ at: 'fill', show: { box: 'empty' } }),
  niche(false, { ...filled, ...usual }),
  niche(true, { ...filled, btn: OPEN }),
  group('', { ...SLOT, alpha: 0.45, show: { box: 'empty' } }, niche(false, {})),
  lamp('out', { btn: [0, 1, 4] }),
  lamp('half', { btn: UNLOCKING }),
  lamp('lit', { btn: [2, OPEN] }),
  loader('ldrIcon', {
    ...onShelf,
    ...CHEST,
    touch: false,
    show: { ...usual, box: LEVEL_PAGES },
    looks: { box: Object.fromEntries(LEVEL_PAGES.map((page) => [page, { url: `Chest${page}` }])) },
  }),
  ...LEVEL_PAGES.map((page, i) => face(chest(i, true), { ...onShelf, show: { box: page, btn: OPEN } })),
  icon('gift', 150, undefined, { x: 71, y: SHELF - 148, show: { box: 'random' } }),
  face(noChest, { ...onShelf, show: { box: 'empty' } }),
  ...names('box', { x: 28, y: 396 }),
  text('', '免费宝箱', { style: 'heading', x: 28, y: 396, show: { box: 'random' } }),
  text('', '空位', { style: 'heading', color: 'off', y: 424, w: SLOT.w, align: 'center', show: { box: 'empty' } }),
  text('labText', '', {
    style: 'number',
    size: 22,
    x: 128,
    y: 400,
    w: 138,
    align: 'right',
    show: { box: LEVEL_PAGES },
    looks: { btn: { 1: { color: 'dim' }, [OPEN]: { color: 'accent' } } },
  }),
  slotButton('btnWait', '等待解锁', 1),
  slotButton('btnFree', '免费领取', 2),
  slotButton('btnSpeed', '加速解锁', UNLOCKING),
  slotButton('btnStart', '开始解锁', 4),
  slotButton('btnOpen', '打开', OPEN, 'primary'),
  chosen({ x: -2, y: -2, w: SLOT.w + 4, h: SLOT.h + 4, touch: false, show: { ...filled, btn: OPEN } }),
)

/**
 * Four slots of 292 and three gaps of 16 make 1216, which leaves 32 at each side of 1280. btnTip
 * is drawn over the list, centred at x 640 with its lower edge at 472, about level with the
 * shelves at 470.
 */
const slots = screen(
  { controllers: { c1: 2, ticket: 2, isIOS: 2 } },
  page(),
  ...screenHead('btnBack', 'box', '宝箱'),
  moneyPlace(),
  stage(
    list('lstBox', 'boxItemNew', { x: 32, y: 104, w: 4 * SLOT.w + 48, h: SLOT.h, axis: 'x', gap: 16, select: 'none', scroll: false }),
    text('', '对战获胜可以得到宝箱，同一时间只能解锁一个。', { color: 'dim', x: 32, y: 654, w: 620 }),
    group(
      '',
      { x: 836, y: 654, show: { ticket: 1 } },
      icon('key', 30, theme.lamp[1], { y: 2 }),
      text('', '你有秒开券，可以让宝箱提前打开。', { color: 'accent', x: 40, w: 372 }),
    ),
    button('btnTip', '去对战', { style: 'primary', x: 490, y: 104 + SHELF - 86, w: 300, h: 88, show: { c1: 1 } }),
  ),
)

// --- one box

const buy = (place: Place) =>
  button('btnBuyUnlock', '', {
    ...place,
    w: 220,
    controllers: { type: ['smoney', 'ticket'] },
    parts: [
      row(
        { live: true, at: 'center', gap: 8 },
        text('', '立即打开', { style: 'heading', size: 22, color: theme.words.main }),
        icon('smoney', 28, theme.currency.smoney.join(' > '), { show: { type: 'smoney' } }),
        icon('key', 28, theme.lamp[1], { show: { type: 'ticket' } }),
        text('title', '', { style: 'number', color: '#FFFFFF' }),
      ),
    ],
  })

/**
 * The time and buttons shared by both chest dialogs. The part that holds them must own a `status`
 * controller with the pages of STATUS. A startable chest offers both the instant opening and the
 * timed unlock, an unlocked one just the open button. `adShown` comes from the caller, because the
 * two dialogs offer btnAD under different conditions.
 */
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

/**
 * The dialog's own close button is turned off, and btnClose is added after the content, since the
 * content spans the whole dialog and would otherwise lie over it.
 */
const single = (title: string, content: Box) =>
  dialog(title, { icon: 'box', close: false, w: 760, h: 480 }, content, markButton('btnClose', 'close', { x: 670, y: 18 }))
/**
 * The same size as the dialog, so positions inside the content read as positions in the dialog.
 */
const CONTENT = { w: 760, h: 480, opaque: false }

/**
 * The controllers sit on comContent2 rather than on the dialog, because the `show` conditions of
 * its children refer to them. `id` picks both the picture and the name of the chest.
 */
const oneBox = single(
  '宝箱',
  part(
    'comContent2',
    { ...CONTENT, controllers: { status: STATUS, id: named(...LEVEL_PAGES), subType: 2, ad: 2 } },
    panel({ x: 60, y: 120, w: 200, h: 190 }),
    ...boxes('id', 140, { x: 90, y: 124 }),
    ...names('id', { x: 290, y: 124, w: 410 }),
    stain({ x: 290, y: 172, w: 410, h: 138 }),
    icon('money', 36, theme.currency.money[1], { x: 316, y: 194 }),
    text('labGold', '', { style: 'number', x: 368, y: 196, w: 300 }),
    face(sign('bookLow_2', 26), { x: 315, y: 250 }),
    text('labCard', '', { x: 368, y: 253, w: 300 }),
    ...actions(376, '减少1小时', { status: 'unlocking', ad: 0 }),
  ),
)

/**
 * `age` ends the label names, which gives labGoldOld beside labGoldNew. Each column is 290 wide:
 * the old one ends at 340 and the new one starts at 420, with the arrow centred between them.
 */
const rewards = (age: string, heading: string, x: number) => [
  stain({ x, y: 124, w: 290, h: 180 }),
  text('', heading, { style: 'heading', x, y: 140, w: 290, align: 'center' }),
  text(`labGold${age}`, '', { style: 'number', x, y: 196, w: 290, align: 'center' }),
  text(`labCard${age}`, '', { color: 'dim', x, y: 244, w: 290, align: 'center' }),
]

/**
 * Here btnAD depends on `ad` alone, whereas in the dialog for one chest it also needs the status
 * 'unlocking'.
 */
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

/**
 * The picture is 112 wide in a cell of 160, so x 24 centres it.
 */
const topLimitBox = tile(
  '',
  { w: 160, h: 180, controllers: { box: named(...LEVEL_PAGES) } },
  panel({ at: 'fill' }, text('labText', '', { style: 'label', y: 136, w: 160, align: 'center' })),
  ...boxes('box', 112, { x: 24, y: 2 }),
)

/**
 * The list's 688 is exactly four cells of 160 and three gaps of 16, so it needs no scrolling.
 */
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

/**
 * `level` counts from 0. t0 brings the chest in; t1 and t2 both pop a card out of it and differ
 * only in the wait: the card lands at 0.55 in t1 and at 0.36 in t2. Until the wait is over the
 * card is held small, low and transparent. The steps address comBox and ldrCard by name, so those
 * names must stay.
 */
const openingBox = (level: number) =>
  bare(
    520,
    580,
    { transitions: { t0: steps({ comBox: appear(0) }), t1: popping(0.2), t2: popping(0.01) } },
    glow(900, { x: -190, y: -90, alpha: 0.3, touch: false }),
    part(
      'comBox',
      { x: 80, y: 206, w: 360, h: 360, pivot: MIDDLE, controllers: { card: 2 } },
      glow(420, { at: 'center' }),
      face(chest(level, true), { at: 'center', w: 1.2 * CHEST.w, h: 1.2 * CHEST.h }),
    ),
    row({ live: true, at: 'bottom', gap: 10 }, text('', '剩余', { color: 'dim' }), text('labRemainCount', '', { style: 'number', size: 30, color: 'accent' })),
    text('labCardName', '', { style: 'heading', y: 540, w: 520, align: 'center' }),
    loader('ldrCard', { x: 160, y: 4, w: 200, h: 240, pivot: MIDDLE, touch: true }),
  )

/**
 * `quality` is used directly as an index into theme.quality; the package asks for 1 to 5.
 */
const card = (quality: number) =>
  bare(
    200,
    240,
    {},
    panel({ at: 'fill' }),
    glow(200, {}, theme.quality[quality]),
    holder('itemIcon', 126, 126, { x: 37, y: 32 }),
    text('labCardName', '', { style: 'heading', size: 24, x: 8, y: 180, w: 184, align: 'center' }),
  )

/**
 * ldrBox has the size of the opening components. lstCard covers the same rectangle and is drawn
 * later, so its cards appear over the chest.
 */
const opening = screen(
  {},
  // The boxes of the screen below would mix with this one.
  deeperVeil(0.97),
  area('comBg', { at: 'fill' }),
  loader('ldrBox', { at: 'center', y: -40, w: 520, h: 580, touch: true }),
  list('lstCard', '卡牌等级1', { at: 'center', y: -40, w: 520, h: 580 }),
  text('', '点击屏幕打开宝箱', { color: 'dim', at: 'center', y: 280, w: 400, align: 'center', touch: false }),
  holder('comGet', 1, 1, { hidden: true }),
  check('btnJump', '跳过动画', { at: 'bottom-right', x: -40, y: -32 }),
  markButton('comClose', 'close', { at: 'top-right', x: -24, y: 16 }),
)

// The Chinese keys and the numbered ones are built to be looked up by name: `Chest1` serves the
// slots' loader, and '卡牌等级1' is the item of lstCard.
uiPackage('Box', {
  保险界面: slots,
  宝箱界面: oneBox,
  宝箱升级: upgrade,
  当前宝箱上限: limit,
  宝箱获得界面: opening,
  boxItemNew,
  topLimitBox,
  // Both variants look alike.
  ...Object.fromEntries(CHESTS.map((_, i) => [`Chest${i + 1}`, bare(CHEST.w, CHEST.h, { controllers: { subType: 2 } }, face(chest(i)))])),
  ...Object.fromEntries(CHESTS.flatMap((_, i) => [0, 1].map((variant) => [`0动画宝箱等级${i + 1}_${variant}`, openingBox(i)]))),
  ...Object.fromEntries([1, 2, 3, 4, 5].map((quality) => [`卡牌等级${quality}`, card(quality)])),
})
