/*
 * Builds the screen that shows gained items on a band across the middle. gainCom holds the
 * heading, the band and the row of cards, and the row makes its cards from ItemGainBox, found by
 * its name in the package. Two controllers steer the rest: state picks which of three buttons
 * stands below the band, and showC holds back the closing hint, and in the plain state the button
 * too, until it turns to shown.
 */
import { area, bare, brush, button, deeperVeil, drawing, glow, holder, list, part, picture, screen, steps, text, theme, uiPackage } from './kit/index'
import { appear, MIDDLE, vanish } from './kit/results'
import { box } from './kit/svg'

const BAND = 264
/** Nine cards fit side by side on the narrowest screen. */
const CARD = 138
const CELL = 118

/**
 * Drawn 16 wide and stretched to 1280, but shown at its own height, so the brass edges stay 3
 * thick.
 */
const band = drawing(
  16,
  BAND,
  box(0, 0, 16, BAND, 0, `${theme.night[3]} > #10172F`) + box(0, 0, 16, 3, 0, theme.brass[1]) + box(0, BAND - 3, 16, 3, 0, theme.brass[2]),
  { name: 'band', slice: [4, 0, 4, 0] },
)

const ItemGainBox = bare(
  CARD,
  180,
  {
    transitions: {
      t0: steps({
        uiCom: [
          [0, { scale: 0.3, alpha: 0 }],
          [0.25, { scale: 1, alpha: 1, ease: 'backOut' }],
        ],
        nameTxt: appear(0.15),
      }),
    },
  },
  part('uiCom', { x: (CARD - CELL) / 2, y: 10, w: CELL, h: CELL, pivot: MIDDLE }, holder('itemContainer', CELL, CELL)),
  text('nameTxt', '', { style: 'label', size: 22, x: 2, y: 146, w: CARD - 4, align: 'center' }),
)

const gainCom = part(
  'gainCom',
  { at: 'center', y: -72, w: 1280, h: 392, opaque: false, transitions: { t0: steps({ '': appear(0) }), t1: steps({ '': vanish(0, 0.2) }) } },
  glow(760, { at: 'top', y: -20, h: 300, alpha: 0.3, touch: false }),
  brush('获得奖励', 84, { at: 'top', touch: false }),
  picture('rewardBg', band, { x: 640, y: 128, w: 1280, h: BAND, pivot: [0.5, 0, 1], touch: false }),
  glow(900, { at: 'top', y: 132, h: BAND - 8, alpha: 0.18, touch: false }),
  list('itemList', 'ItemGainBox', { at: 'top', y: 168, w: 9 * CARD, h: 184, axis: 'x', gap: 0, align: 'center', select: 'none' }),
)

/**
 * Three buttons share this spot without overlapping, because each asks for a different page of
 * state.
 */
const foot = { at: 'center', y: 212, w: 220, style: 'primary' } as const

const ItemGainUI = screen(
  { controllers: { state: ['plain', 'gift', 'head'], showC: ['opening', 'shown'] } },
  deeperVeil(theme.veilReward[1]),
  area('bgCom', { at: 'fill' }),
  gainCom,
  // A tap anywhere takes the rewards, so this button takes no touches and only tells the player what to do.
  button('btnTake', '收下', { ...foot, touch: false, show: { state: 'plain', showC: 'shown' } }),
  button('giveBtn', '立即赠送', { ...foot, show: { state: 'gift' } }),
  button('useBtn', '立即使用', { ...foot, show: { state: 'head' } }),
  text('txtClose', '点击空白处关闭', { style: 'hint', at: 'center', y: 284, w: 300, align: 'center', touch: false, show: { showC: 'shown' } }),
)

uiPackage('ItemGain', { ItemGainUI, ItemGainBox })
