/*
 * Describes a weekend pack that is bought once and then pays coins on several weekend days. The
 * days are a row of lstItem cells, and below them stand the sums and two buttons. sumButton builds
 * both buttons from a set of words and sums, and each button owns the controller that picks
 * between them, so the page itself declares none.
 */
import { activityPage, BELOW, below, digits, digitsFont, sentence } from './kit/activity'
import { banner, bare, button, icon, list, markButton, panel, part, pulse, tag, text, theme, uiPackage, well } from './kit/index'
import { buttonFaces, disabledLabel } from './kit/surfaces'
import { takeButton } from './kit/tasks'
import type { Place } from './kit/types'

const coin = (size: number, x: number, y: number) => icon('money', size, theme.currency.money.join(' > '), { x, y })

/**
 * Page 0 of day shows 周六 and page 1 shows 周日. The coin and the button are centred by hand in the
 * width of 156: (156 − 56) / 2 = 50 and (156 − 136) / 2 = 10, so a new width needs new numbers.
 */
const lstItem = bare(
  156,
  256,
  { cut: { y: 'even' }, controllers: { day: 2 } },
  well({ w: 156, h: 256 }),
  ...['周六', '周日'].map((words, day) => text('', words, { style: 'heading', y: 10, w: 156, align: 'center', show: { day } })),
  digits('Activity19', 'labDay', { size: 20, color: theme.words.dim, y: 44, w: 156, align: 'center' }),
  coin(56, 50, 82),
  text('labGold', '', { style: 'number', y: 142, w: 156, align: 'center' }),
  takeButton('btnGet', { x: 10, y: 182, w: 136 }),
)

/**
 * The buttons are made with an empty title and draw their own texts, so the label colour has to be
 * taken from the button's style here, and the disabled colour has to be set here as well.
 */
const labelOf = (style: 'primary' | 'plain') =>
  ({ style: 'heading', y: 13, color: buttonFaces[style].label, looks: { button: { disabled: { color: disabledLabel } } } }) as const

interface SumButton {
  x: number
  style: 'primary' | 'plain'
  /** Its pages have these words before the sum. */
  controller: string
  /**
   * The index is the page of the controller, so the first word belongs to page 0.
   */
  words: string[]
  /** Where word and sum meet, so that both together stand in the middle. */
  seam: number
  /** When each of its titles is shown. */
  sums: Place['show'][]
}

/**
 * Words end at the seam and sums begin 8 after it. With the seam of 112 in btnGet, the word fills
 * 2 to 112, aligned right, and the sum starts at 120. The first sum is named title and the later
 * ones title2 and title3, so their order in sums decides which name goes with which condition.
 */
const sumButton = (name: string, { x, style, controller, words, seam, sums }: SumButton) =>
  button(name, '', {
    x,
    y: 316,
    w: 240,
    style,
    controllers: { [controller]: 2 },
    parts: [
      ...words.map((word, page) => text('', word, { ...labelOf(style), x: seam - 110, w: 110, align: 'right', show: { [controller]: page } })),
      ...sums.map((show, i) => text(i === 0 ? 'title' : `title${i + 1}`, '', { ...labelOf(style), x: seam + 8, w: 96, show })),
    ],
  })

/**
 * The three sums of btnBuy share one place, so their conditions must not overlap: type 0 shows
 * title, type 1 shows title2 while the button is up or down, and title3 when it is disabled. The
 * right arrow is the back mark turned by 180 degrees. The turn sits on an inner part and the pulse
 * on the outer one, so the two do not meet on one element.
 */
const MainUI = activityPage(
  { cut: { y: 480 } },
  banner(
    { accent: 'teal', emblem: 'boat', title: '周末礼包', sentence: '买一次，连着七个周末日都有铜钱', seed: 19 },
    tag('', '可续购', 'time', { x: 252, y: 46 }),
  ),
  below(
    panel(
      { w: BELOW.w, h: BELOW.h },
      list('lstList', 'lstItem', { axis: 'x', x: 80, y: 28, w: 876, h: 256, gap: 24, select: 'none', scroll: { bars: 'none' } }),
      markButton('btnLeft', 'back', { x: 4, y: 120 }),
      part(
        'comContainer',
        { x: 960, y: 120, pivot: [0.5, 0.5], transitions: { t0: pulse() } },
        part('', { turn: 180, pivot: [0.5, 0.5] }, markButton('btnRight', 'back')),
      ),
      sentence({ x: 80, y: 312 }, { style: 'heading' }, '共得', ['labGold1', '15,000'], '铜钱'),
      sentence({ x: 80, y: 352 }, { size: 20, color: 'dim' }, '其中', ['labGold2', '3000'], '购买后立即可领'),
      sumButton('btnGet', { x: 460, style: 'plain', controller: 'get', words: ['领取', '已领'], seam: 112, sums: [{ get: 0 }, { get: 1 }] }),
      sumButton('btnBuy', {
        x: 716,
        style: 'primary',
        controller: 'type',
        words: ['购买 ¥', '续购 ¥'],
        seam: 146,
        sums: [{ type: 0 }, { type: 1, button: ['up', 'down'] }, { type: 1, button: 'disabled' }],
      }),
    ),
  ),
)

// The font has the size and the colour that labDay asks for, so a change to one belongs in the
// other too.
uiPackage('Activity19', { MainUI, lstItem, Digits: digitsFont({ m: '月', d: '日' }, 20, theme.words.dim) })
