/** What several tabs of the pass show. */
import { CHART } from '#content/pictures/passCheck'
import { FIRST_SHOWCASE } from '#content/tables/passLevels'
import type { Box, Part, Place } from '../kit/index'
import { bare, button, glow, holder, part, progress, row, stone, text, theme, use } from '../kit/index'

/**
 * Base of a tab, as large as the stage that loads it. The details are spread last, so a tab can
 * override `opaque`.
 */
export const tab = (details: Part, ...boxes: Box[]) => bare(1280, 720, { opaque: false, ...details }, ...boxes)

/**
 * The smaller stone lies 3 inside the larger one, which leaves a brass rim of that width; the glow
 * shares their centre at 48, 52 and shows on page 1 of bgC. The text txtExp is aligned to the
 * right and ends at 276, where txtMaxExp begins, so the two read as one pair of numbers.
 */
const levelBar = bare(
  328,
  112,
  { opaque: false, controllers: { bgC: 2 } },
  glow(150, { x: -27, y: -23, alpha: 0.25, show: { bgC: 1 } }),
  stone(96, theme.brass[1], { y: 4 }),
  stone(90, theme.night[2], { x: 3, y: 7 }),
  text('txtLevel', '', { style: 'title', color: theme.lamp[1], x: 8, y: 26, w: 80, align: 'center', pivot: [0.5, 0.5] }),
  row({ x: 116, y: 4, gap: 8, live: true }, text('txtVs', 'S1', { style: 'heading' }), text('', '赛季', { style: 'heading' })),
  progress('expBar', { x: 116, y: 72, w: 212 }),
  text('txtExp', '', { style: 'label', color: 'main', x: 186, y: 88, w: 90, align: 'right' }),
  text('txtMaxExp', '', { style: 'label', color: 'dim', x: 276, y: 88, w: 52 }),
)

/**
 * One holder for each picture of the chart, at the chart's own pitch. It matches the picture only
 * if both are placed at the same point, as `chart` does.
 */
const chartTips = bare(
  CHART.w,
  CHART.cell,
  { opaque: false },
  ...FIRST_SHOWCASE.map((_, i) => holder(`tipPos${i}`, CHART.cell, CHART.cell, { x: i * CHART.pitch })),
)

/** Other packages draw them anew for each tab. */
export const items = {
  ExpBarCom: levelBar,
  RewardExpBarCom: levelBar,
  ChallengeExpCom: levelBar,
  ExchangeExpCom: levelBar,
  RewardChartTips: chartTips,
  ExchChartTips: chartTips,
}

/**
 * The instance is called levelCom whichever item it shows, so code finds it by the same name in
 * every tab. The type allows only keys of `items`.
 */
export const levelCom = (item: keyof typeof items = 'ExpBarCom') => use('levelCom', item, { x: 48, y: 122 })
/** The season's time, beside the level. */
export const seasonTime = (name: string, optional?: boolean) => text(name, '', { optional, style: 'hint', x: 164, y: 164, w: 216 })

/**
 * Two buttons of 156 with 16 between them, from 48 to 376: the same width as the level above them.
 */
export const shortcuts = (y = 260) => [button('btnGetExp', '获取经验', { x: 48, y, w: 156 }), button('btnBuyLevel', '购买等级', { x: 220, y, w: 156 })]

/** For a panel of 376 x 244 at `x`, `y`. */
export function chart(pictureHolder: string, tips: keyof typeof items, x = 0, y = 0): Box[] {
  // The tips come after the picture and at the same place, so they lie over it and each holder
  // meets its own cell.
  return [
    text('', '本季进阶奖励', { style: 'heading', x: x + 24, y: y + 14 }),
    holder(pictureHolder, CHART.w, CHART.cell, { x: x + 24, y: y + 62 }),
    use('tipsCom', tips, { x: x + 24, y: y + 62 }),
  ]
}
/** Where the button for the advanced pass begins in that panel. */
export const BELOW_CHART = 156
/**
 * Without `show` the button is visible on all pages. A panel that also has passBought must hide it
 * on page 1 of upC, since the two take the same room.
 */
export const buyPass = (x = 0, y = 0, show?: Place['show']) => button('btnBuyCheck', '解锁进阶通行证', { x: x + 24, y: y + BELOW_CHART, w: 328, show })
/**
 * Needs the controller upC in the component that it is put into.
 */
export const passBought = (x: number, y: number) =>
  text('', '已解锁进阶通行证', { style: 'heading', color: 'good', x: x + 24, y: y + 170, w: 328, align: 'center', show: { upC: 1 } })

/** A bar that has a spark at its end while it is being filled. */
export function stepBar(name: string, place: Place & { w: number }, track: Box[]): Box {
  // The place is spread last and can replace the height or the controllers; a `controllers` of its
  // own would drop aniC, on which the spark depends. The spark is set for a height of 10: at -23
  // and 56 high its middle is at 5, so a thicker bar would have it off centre. It comes after the
  // track and lies over it.
  return part(
    name,
    { as: 'progress', h: 10, opaque: false, controllers: { aniC: 2 }, ...place },
    ...track,
    glow(56, { x: -28, y: -23, alpha: 0.6, show: { aniC: 1 } }),
  )
}
