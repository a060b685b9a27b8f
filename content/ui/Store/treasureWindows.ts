/** The windows and animations around the treasure draw. */
import { rowsOf } from '#content/tables/rowsOf'
import type { Box, Part } from '../kit/index'
import {
  bare,
  brush,
  button,
  closeMark,
  column,
  dialog,
  glow,
  group,
  holder,
  icon,
  list,
  loader,
  markButton,
  moneyPlace,
  page,
  panel,
  part,
  row,
  rule,
  screen,
  seal,
  stain,
  steps,
  text,
  theme,
  use,
  well,
} from '../kit/index'
import { face, picture } from '../kit/pictures'
import { barFace, trackFace } from '../kit/surfaces'
import { accents } from '../kit/theme'
import { BOOK_STAGE, bookStage, opening } from './book'
import { coin, edge } from './common'
import { drawButton, MID_STAGE, POOL_CELL, PREVIEW, stage } from './treasure'

/** Its close button is its own, not the frame's. */
const sheet = (title: string, details: Part & { icon: string }, ...boxes: Box[]) => dialog(title, { ...details, close: false }, ...boxes, closeMark())

// The boxes of the week

/** Distance between two boxes. The code fills the bar by it. */
const PITCH = 108
/**
 * Left end of the bar and the zero of the scale: the centre of box n lies at 92 + n * 108, so box
 * 1 is centred at 200.
 */
const BAR_X = 92
/**
 * The ids serve as positions along the bar while its length comes from their count, so they must
 * run from 1 without gaps. With ids 1 to 5 the bar ends at 92 + 540 = 632, the centre of box 5.
 */
const boxes = rowsOf('treasureWelfare').map(({ id }) => id)

/**
 * Subtracting 34, half the box, centres it on its mark. Its middle at 164 + 34 = 198 is also the
 * middle of the track (188 + 10) and of the fill (191 + 7). A box not yet reached has the same
 * icon as a claimable one, but at half strength and without the glow.
 */
const weekBox = (number: number) =>
  part(
    `comBox${number}`,
    { x: BAR_X + number * PITCH - 34, y: 164, w: 68, h: 68, controllers: { state: ['unreached', 'claimable', 'claimed'], select: 2 } },
    panel({ w: 68, h: 68 }),
    glow(96, { at: 'center', alpha: 0.8, show: { state: 'claimable' } }),
    icon('box', 44, undefined, { at: 'center', show: { state: ['unreached', 'claimable'] }, looks: { state: { unreached: { alpha: 0.5 } } } }),
    icon('confirm', 40, theme.words.good, { at: 'center', show: { state: 'claimed' } }),
    edge(theme.seal[0], 4, { show: { select: 1 } }),
  )

/**
 * A number that code fills in, set off from the words around it. It stands in rows that are
 * `live`, so the words move as the number gets longer.
 */
const stressed = (name: string) => text(name, '0', { style: 'number', color: 'accent' })

/**
 * The four units are matched to the pages of `reset` by their index, so both lists must keep the
 * same order. The track exceeds the fill by 3 on every side. `imgProg` is as wide as `barCom`,
 * which clips it, so part of the fill can be hidden without squeezing its ends. The draw button
 * gets no name for a time, so it has no text for the time left. The two buttons are centred as a
 * pair, with 124 free on either side.
 */
const TreasureReward = sheet(
  '每周奖励',
  { w: 760, h: 600, icon: 'box', controllers: { reset: ['days', 'hours', 'minutes', 'seconds'], zhe: 2 } },
  row(
    { live: true, x: 40, y: 112, gap: 4 },
    text('', '夺宝次数将在', { color: 'dim' }),
    stressed('txtDay'),
    ...['天', '小时', '分钟', '秒'].map((unit, reset) => text('', `${unit}后重置`, { color: 'dim', show: { reset } })),
  ),
  face(trackFace(20), { x: BAR_X - 3, y: 188, w: boxes.length * PITCH + 6, h: 20 }),
  part('barCom', { x: BAR_X, y: 191, w: boxes.length * PITCH, h: 14, clip: true }, picture('imgProg', barFace('lamp', 14), { w: boxes.length * PITCH, h: 14 })),
  ...boxes.flatMap((number) => [
    weekBox(number),
    text(`labBox${number}`, '', { style: 'label', x: BAR_X + number * PITCH - 34, y: 236, w: 68, align: 'center' }),
  ]),
  stain({ x: 40, y: 278, w: 680, h: 150 }),
  list('lstReward', 'commui/ItemBox', { axis: 'x', align: 'center', x: 52, y: 290, w: 656, h: 126, select: 'none' }),
  row(
    { name: 'grpOpenTip', live: true, at: 'top', y: 438, gap: 4 },
    text('', '本周已夺宝'),
    stressed('txtOpenCount'),
    text('', '次，还差'),
    stressed('txtOpenCount2'),
    text('', '次'),
  ),
  drawButton('btnOpen', '抽1次', 'txtZhe', { x: 124, y: 496, w: 244, h: 64 }),
  button('btnGetAll', '一键领取', { x: 392, y: 496, w: 244, style: 'primary' }),
)

// The odds

const RATE = { w: 520, h: 48 }

/**
 * The name ends at 348 and the odds begin at 372, so a long name has 24 to spare before the two
 * meet. The rule at the foot divides the rows, which the window stacks without a gap.
 */
const TreasureHelpRate = bare(
  RATE.w,
  RATE.h,
  { on: 'paper' },
  text('txtName', '', { at: 'left', x: 8, w: 340 }),
  text('txtRate', '', { style: 'number', color: 'accent', at: 'right', x: -8, w: 140, align: 'right' }),
  rule(RATE.w, { at: 'bottom', alpha: 0.25 }),
)

/**
 * The layout has a single row, `comRate`, inside a live column, so the column grows with the rows
 * put into it and `comContainer` scrolls once they exceed 384. The container is as wide as a row,
 * and the text above starts at 48 to line up with the names, which sit 8 inside it.
 */
const TreasureHelp = sheet(
  '夺宝概率',
  { w: 600, h: 600, icon: 'help' },
  text('', '每次夺宝增加幸运值，得到灵石后幸运值清零。\n已有的角色和外观、没有角色的皮肤，都换成20精粹。', {
    size: 20,
    color: 'dim',
    x: 48,
    y: 108,
    w: RATE.w,
  }),
  part('comContainer', { x: 40, y: 176, w: RATE.w, h: 384, scroll: 'y' }, column({ name: 'grpRate', live: true, gap: 0 }, use('comRate', 'TreasureHelpRate'))),
)

// The bag with star coins

const TreasureItemBox = bare(
  140,
  156,
  {},
  holder('comItem', 126, 126, { at: 'top' }),
  text('txtName', '', { style: 'label', color: theme.ink[0], at: 'bottom', w: 140, align: 'center' }),
)

/**
 * `min` is the lowest count that the slider allows and all that differs between the two uses; the
 * upper end is 50 either way. The names in braces in the title are places for values and must stay
 * as they are if the wording changes. The minus button, the slider and the plus button have gaps
 * of 12 and leave 60 free at both sides of the 680.
 */
const starBag = (min: number) =>
  sheet(
    '获取星币',
    { w: 760, h: 580, icon: 'luck' },
    part(
      'uiCom',
      { x: 40, y: 108, w: 680, h: 436, opaque: false },
      text('txtTitle', '购买{day}份{item}，赠送{star}枚星币', { style: 'label', size: 24, w: 680, align: 'center' }),
      list('lstItem', 'TreasureItemBox', { axis: 'x', align: 'center', y: 42, w: 680, h: 156, gap: 24, select: 'none' }),
      button('btnSub', '', { x: 60, y: 214, w: 64, mark: 'minus' }),
      part('slCount', { as: 'slider', x: 136, y: 214, w: 408, h: 64, options: { min, max: 50, wholeNumbers: true, changeOnClick: true } }),
      button('btnAdd', '', { x: 556, y: 214, w: 64, mark: 'plus' }),
      row(
        { live: true, at: 'top', y: 298, gap: 8 },
        text('', '数量'),
        stressed('txtBuyCount'),
        text('', '　合计'),
        coin('emoney', 30),
        text('txtMoneyCount', '0', { style: 'number' }),
      ),
      row({ at: 'bottom', gap: 24 }, button('btnCancel', '取消', { w: 220 }), button('btnOK', '购买', { w: 220, style: 'primary' })),
    ),
  )

// The exchange

const LIST_WIDTH = 2 * POOL_CELL.w + 12
/**
 * Fills what the list leaves. LIST_WIDTH is 2 * 134 + 12 = 280, so the stage starts at 24 + 280 +
 * 48 + 16 = 368, is 888 wide and ends at 1256, 24 before the edge of a screen 1280 wide.
 */
const STAGE = { x: 24 + LIST_WIDTH + 48 + 16, w: 1280 - 48 - LIST_WIDTH - 48 - 16 }
/**
 * The pages of `type` on which the description and the buttons for skills and trial play are
 * shown. On the other pages the column keeps only the prize's name, its rule and the button with
 * the price.
 */
const FIGURES = { type: [2, 8] }
/**
 * Places a line of the right-hand column at the given height. At a width of 304 it has 20 free on
 * each side of the well, which is 344 wide and 36 from the edge. The buttons for skills and trial
 * play split the same width: 144 + 16 + 144 = 304.
 */
const aside = (y: number) => ({ at: 'top-right', x: -56, y }) as const

/** `withName`: with a picture of the role's name above its words. */
const exchange = (withName: boolean) =>
  screen(
    { cut: { x: 640, y: 260 }, controllers: { type: 9 } },
    page(),
    markButton('btnClose', 'back', { x: 20, y: 12 }),
    seal('stone', 48, { x: 104, y: 24 }),
    text('', '灵石兑换', { style: 'title', x: 168, y: 24 }),
    moneyPlace(200),
    panel({ x: 24, y: 104, w: LIST_WIDTH + 48, h: 592 }),
    list('lstPool', 'PoolItem', { x: 48, y: 128, w: LIST_WIDTH, h: 544, columns: 2, gap: 12 }),
    stage({ ...STAGE, y: 104 }),
    glow(480, { x: STAGE.x + 20, y: 170, alpha: 0.55, touch: false, ...MID_STAGE }, accents.violet),
    loader('ldrItem', { x: STAGE.x + 10, y: 90, ...PREVIEW, scale: 1.25, ...MID_STAGE }),
    group(
      '',
      { x: STAGE.x, w: 1280 - STAGE.x, h: 720 },
      well({ at: 'top-right', x: -36, y: 272, w: 344, h: 412 }),
      text('txtPrize', '', { style: 'title', ...aside(290), w: 304, optional: true }),
      rule(304, aside(348)),
      holder('comDescBg', 304, 36, { ...aside(362), show: FIGURES }),
      ...(withName ? [holder('comName', 194, 36, { ...aside(362), show: { type: 8 } })] : []),
      holder('comDesc', 304, 36, { ...aside(404), show: FIGURES }),
      part(
        '',
        { ...aside(444), w: 304, h: 36, show: { type: 2 } },
        row({ live: true, at: 'left', gap: 6 }, text('', '使用皮肤时，速度'), stressed('txtPropAdd')),
      ),
      button('btnVideo', '技能', { at: 'top-right', x: -216, y: 488, w: 144, show: FIGURES }),
      button('btnPlay', '试玩', { ...aside(488), w: 144, show: FIGURES }),
      button('btnBuy', '', {
        ...aside(576),
        w: 304,
        h: 88,
        style: 'primary',
        parts: [
          row(
            { live: true, at: 'center', gap: 10 },
            text('', '兑换', { style: 'heading', size: 34, color: theme.inkOnLamp, looks: { button: { disabled: { color: 'dim' } } } }),
            coin('stone', 36),
            text('txtPrice', '0', { style: 'number', size: 32, color: theme.inkOnLamp, looks: { button: { disabled: { color: 'dim' } } } }),
          ),
        ],
      }),
    ),
  )

/** In the single-window store, which isn't a tab, the count of bags may fall to 0, and no picture of a role's name is shown. */
export const treasureWindows = (isTab: boolean) => ({
  TreasureReward,
  TreasureHelp,
  TreasureHelpRate,
  TreasureItemBox,
  TreasureGiftBag: starBag(isTab ? 1 : 0),
  TreasureExchange: exchange(isTab),
})

// Animations

const MIDDLE = { at: 'center', pivot: [0.5, 0.5] as [number, number] } as const
/**
 * Wraps an animation in a screen of its own. Code finds the transition as `t0` on `comAni`, and
 * the keys of the given steps must be the names of boxes among `boxes`.
 */
const playing = (t0: ReturnType<typeof steps>, size: { w: number; h: number }, ...boxes: Box[]) =>
  screen({}, part('comAni', { at: 'center', ...size, transitions: { t0 } }, ...boxes))

/**
 * The steps and the boxes both come from the book's file, so the names they share have to be kept
 * in step there.
 */
export const openBook = () => playing(opening, BOOK_STAGE, ...bookStage())

/**
 * The news shrinks into place within 0.25 and then stands still. The step at 1.2 repeats alpha 1
 * to hold it; without that step the fade would begin at 0.25 and leave little time to read. It
 * ends at alpha 0 but stays on the screen, so whoever plays it has to remove it.
 */
export const discountNews = () =>
  playing(
    steps({
      news: [
        [0, { scale: 1.8, alpha: 0 }],
        [0.25, { scale: 1, alpha: 1, ease: 'backOut' }],
        [1.2, { alpha: 1 }],
        [1.5, { alpha: 0 }],
      ],
    }),
    { w: 720, h: 480 },
    part(
      'news',
      { ...MIDDLE, w: 560, h: 200 },
      panel({ at: 'fill' }),
      glow(520, { at: 'center', h: 220, alpha: 0.35 }),
      brush('限时折扣', 84, { at: 'top', y: 20 }),
      text('', '夺宝价格降低了，别错过', { at: 'bottom', y: -24, w: 520, align: 'center' }),
    ),
  )
