/** The treasure draw: its page, the cells of its pool, and its prizes at large. */
import { rowsOf } from '#content/tables/rowsOf'
import type { ButtonStyle } from '../kit/buttons'
import type { Box, Place } from '../kit/index'
import {
  bare,
  button,
  drawing,
  glow,
  group,
  holder,
  icon,
  iconButton,
  list,
  loader,
  numberFont,
  panel,
  part,
  rich,
  row,
  SELECTED,
  steps,
  tag,
  text,
  theme,
  trackAndBar,
  well,
} from '../kit/index'
import { face } from '../kit/pictures'
import { sign } from '../kit/signs'
import { buttonFaces, tagFace } from '../kit/surfaces'
import { box } from '../kit/svg'
import { accents, mix } from '../kit/theme'
import { cardFace, coin, edge, PAGE, shopPage } from './common'

/**
 * Both lists of prizes are sized from it. On the page, four columns with gaps of 12 take 4 * 134 +
 * 36 = 572, which is RIGHT - 48, and two rows take 2 * 148 + 12 = 308.
 */
export const POOL_CELL = { w: 134, h: 148 }
/** The box of a prize; figures stand on its lower edge. */
export const PREVIEW = { w: 400, h: 400 }
/**
 * Width of the panel with the pool and the draw buttons; the stage gets what is left of the page
 * after a gap of 16.
 */
const RIGHT = 620
const LIGHT = mix(accents.violet, '#FFFFFF', 0.6)

/**
 * The tint is given the height of the whole cell. The size must stay that of `ldrBg` in PoolItem,
 * for which these frames are cut.
 */
const poolFrame = (color: string) =>
  bare(
    POOL_CELL.w,
    POOL_CELL.h,
    {},
    cardFace(POOL_CELL.w, POOL_CELL.h, color, POOL_CELL.h),
    text('txtDesc', '', { style: 'label', at: 'bottom', y: -10, w: POOL_CELL.w - 12, align: 'center' }),
  )

/**
 * `slice(1)` leaves out the first quality, so level 0 has no edge; because it also shifts the
 * index, the colour of quality[1] arrives with i = 0 and is shown on level 1. The edge of a
 * selected cell is last and wider, 5 against 2, so it covers the edge of the quality.
 */
const PoolItem = bare(
  POOL_CELL.w,
  POOL_CELL.h,
  { as: 'radio', controllers: { level: theme.quality.length, have: 2 } },
  loader('ldrBg', POOL_CELL),
  holder('comIcon', 90, 90, { x: 22, y: 14 }),
  ...theme.quality.slice(1).map((color, i) => edge(color, 2, { show: { level: i + 1 } })),
  tag('', '已拥有', 'done', { x: 6, y: 6, show: { have: 1 } }),
  edge(theme.lamp[0], 5, { show: SELECTED }),
)

/**
 * The glow is wider than the item, 110 against 90, and so reaches 10 beyond it on each side.
 */
export const stoneIcon = () => bare(90, 90, { opaque: false }, glow(110, { at: 'center' }, theme.currency.stone[0]), coin('stone', 72, { at: 'center' }))

/**
 * Gives every large prize the same frame, so the loader on the stage can swap them without
 * shifting. Called with no boxes it makes an empty frame, as for `skinCom`.
 */
const large = (...boxes: Box[]) => bare(PREVIEW.w, PREVIEW.h, { opaque: false }, ...boxes)

/**
 * `skinCom` is hardly more than a point, at the middle of the lower edge (x = 200, y = 398), where
 * the feet of a figure belong. The button for exchanging shows only on page 1 of `look`.
 */
const stoneCom = bare(
  PREVIEW.w,
  PREVIEW.h,
  { opaque: false, controllers: { look: 2 } },
  coin('stone', 180, { at: 'center', y: 10 }),
  holder('skinCom', 2, 2, { x: PREVIEW.w / 2, y: PREVIEW.h - 2 }),
  button('btnLook', '兑换稀有角色', { at: 'bottom', y: -8, w: 220, h: 52, show: { look: 1 } }),
)

/** Large pictures of prizes, under the names in the column `bigRes`. */
function prizesAtLarge(tables: ('treasure' | 'treasureExchange')[]): Record<string, Box> {
  // Collects the names from all the given tables and drops those that are numbers other than 0:
  // '1023' converts to a number and goes, while a name such as 'large_box' converts to NaN and
  // stays.
  const names = tables.flatMap((table) => rowsOf(table).map(({ bigRes }) => bigRes)).filter((name) => !Number(name))
  // A name with the prefix picks its sign by the rest, so 'large_box' draws the sign 'box'. Any
  // other name gets the same lotus, so a new prize without the prefix still has a picture.
  const drawn = (name: string) => sign(name.startsWith('large_') ? name.slice('large_'.length) : 'lotus_5', 180)
  // `name` comes after the spread to override the sign's own, which keeps pictures apart when
  // several prizes share one drawing. A name that occurs in both tables ends up as one item.
  return Object.fromEntries(names.map((name) => [name, large(face({ ...drawn(name), name }, { at: 'center', y: 30 }))]))
}

/** `rateName`: name of the text for the discount; `timeName`: of that for the time that it still lasts. */
export function drawButton(name: string, words: string, rateName: string, style: ButtonStyle & Box, timeName = ''): Box {
  // The contents are passed as `parts` and need the label's colour by hand. Any style but
  // 'primary', a missing one included, counts as plain.
  const color = buttonFaces[style.style === 'primary' ? 'primary' : 'plain'].label
  const hint = { style: 'label', size: 18, color: '#FFF4E4' } as const
  // The discount is seen only when `zhe` is 1 and `ticket` is 0, so the tag, its figure and the
  // time left all vanish when a ticket pays, even while the discount runs.
  const discounted = { zhe: 1, ticket: 0 }
  // The caller's style is spread first, so its own `controllers` or `parts` would be replaced by
  // these. Buttons higher than 64 get larger words: 30 at a height of 88, 26 at 64. Without a
  // `timeName` the text for the time isn't made at all, so code must not look for it on such a
  // button.
  return button(name, '', {
    ...style,
    controllers: { ticket: 2, zhe: 2 },
    parts: [
      text('', words, { style: 'heading', size: style.h > 64 ? 30 : 26, color, at: 'center', x: -50, w: 96, align: 'right' }),
      icon('star', 30, color, { at: 'center', x: 24, show: { ticket: 0 } }),
      icon('map', 38, color, { at: 'center', x: 24, show: { ticket: 1 } }),
      text('title', '', { style: 'number', size: 28, color, at: 'center', x: 78, w: 64 }),
      face(tagFace('news'), { x: 10, y: -14, w: 52, h: 28, show: discounted }),
      text(rateName, '8', { ...hint, x: 14, y: -13, w: 16, align: 'right', show: discounted }),
      text('', '折', { ...hint, x: 33, y: -13, w: 20, show: discounted }),
      ...(timeName ? [text(timeName, '', { style: 'label', size: 18, color: 'accent', x: 70, y: -24, w: 100, show: discounted })] : []),
    ],
  })
}

/**
 * A strip only 64 wide, stretched in nine parts to the width of the stage. The margins of 24 keep
 * the corners and the brass line in shape, which holds as long as the panel's radius fits within
 * them.
 */
const stageFace = drawing(
  64,
  592,
  box(0, 0, 64, 592, theme.radius.panel, `${mix(accents.violet, theme.night[1], 0.8)} > ${mix(accents.violet, theme.night[1], 0.58)}`, {
    line: `${theme.brass[1]} > ${theme.brass[3]}`,
    width: 2,
    lineAlpha: 0.6,
  }),
  { name: 'stage', slice: [24, 24, 24, 24] },
)

/** Stays in the middle of the stage when that grows. */
export const MID_STAGE = { follow: { '': ['center-center', 'middle-middle'] } } as const

/** The violet ground behind a prize. */
export const stage = (place: Place & { w: number }) => face(stageFace, { h: 592, ...place })

/**
 * Brightest after a third of the time, then a slower fade: flash(1.6, 1.2) peaks at 0.4 and ends
 * at 1.2. It begins and ends at alpha 0, so the light is gone once it has played. The key `light`
 * must be the name of a box in the part that owns the transition.
 */
const flash = (scale: number, seconds: number) =>
  steps({
    light: [
      [0, { alpha: 0, scale: 1 }],
      [seconds / 3, { alpha: 0.9, scale }],
      [seconds, { alpha: 0, scale: 1 }],
    ],
  })

/**
 * The glow has alpha 0 until `grow` or `full` plays, and its pivot in the middle makes it swell
 * evenly about the bar. It lies over the bar but takes no touches.
 */
const progLuck = part(
  'progLuck',
  { as: 'progress', y: 44, w: 220, h: 20, opaque: false, transitions: { grow: flash(1.1, 0.5), full: flash(1.6, 1.2) } },
  ...trackAndBar(220, 20),
  glow(260, { at: 'center', h: 70, alpha: 0, pivot: [0.5, 0.5], touch: false }, theme.lamp[1], 'light'),
)

/**
 * Shows 0 until code fills it. The counts come in pairs around a slash, the number reached and the
 * number needed.
 */
const count = (name: string) => text(name, '0', { style: 'label', color: 'accent' })
const slash = () => text('', '/', { style: 'label', color: 'dim' })

function weeklyButton(pkgName: string): Box {
  // The address needs the package that holds DaysFont, which treasureItems supplies; this is why
  // the page takes pkgName.
  const days = { font: `ui://${pkgName}/DaysFont`, size: 18, color: '#FFFFFF', align: 'center' } as const
  // Touches are off here because the part around it is the real button and must receive them.
  const sign = iconButton('', 'box', '周奖励', { touch: false })
  // Fills the third of four places 84 apart, counted from the right edge: -276, -192, -108, -24.
  // The other three are set by `tool` in treasurePage, so the places have to be moved together.
  // The tag and the text for the time left are both tied to page 1 of `showDay`.
  return part(
    'btnFL',
    { as: 'button', at: 'top-right', x: -108, y: 348, w: 80, h: 92, controllers: { showDay: 2 } },
    sign,
    face(tagFace('time'), { x: 30, y: -10, w: 62, h: 28, show: { showDay: 1 } }),
    text('txtDay', '', { ...days, x: 30, y: -9, w: 62, h: 26, show: { showDay: 1 } }),
    row({ name: 'grpFLText', live: true, at: 'top', y: 90, gap: 2 }, count('txtFL1'), slash(), count('txtFL2')),
  )
}

/** `behind`: boxes that lie under everything else. */
export function treasurePage(pkgName: string, ...behind: Box[]): Box {
  // What the panel on the right and the gap of 16 leave over; the titles, the well and the banners
  // on the stage are all sized from it.
  const stageWidth = PAGE.w - RIGHT - 16
  // Shared by the two boxes that can show the prize. `treasureIcon` overrides the y and stands 30
  // lower than `ldrItem`.
  const onStage = { x: 0, y: 56, ...PREVIEW, ...MID_STAGE }
  const tool = (name: string, sign: string, title: string, x: number) => iconButton(name, sign, title, { at: 'top-right', x, y: 348 })
  // The cut runs through the middle of the stage, so the stage takes the extra width and MID_STAGE
  // keeps the prize centred in it. Three banners of 30 fill the 90 of their list, which has 8
  // above and below it in the well. The two draw buttons differ in height but share a centre line:
  // 148 + 32 and 136 + 44 are both 180.
  return shopPage(
    { cut: { x: stageWidth / 2, y: 'even' }, controllers: { zhe1: 2, zhe2: 2 } },
    ...behind,
    stage({ w: stageWidth }),
    glow(400, { y: 90, alpha: 0.55, touch: false, ...MID_STAGE }, accents.violet),
    text('', '星灯夺宝', { style: 'title', size: 44, y: 20, w: stageWidth, align: 'center' }),
    text('', '幸运值越高，越容易得到灵石', { size: 20, color: LIGHT, y: 82, w: stageWidth, align: 'center' }),
    holder('treasureIcon', PREVIEW.w, PREVIEW.h, { ...onStage, y: 86 }),
    loader('ldrItem', onStage),
    well({ x: 12, y: 474, w: stageWidth - 24, h: 106 }),
    list('bannerList', 'comBanner', { x: 24, y: 482, w: stageWidth - 48, h: 90, gap: 0, select: 'none', touch: false, scroll: { bars: 'none' } }),
    group(
      '',
      { x: PAGE.w - RIGHT, w: RIGHT, h: PAGE.h },
      panel({ w: RIGHT, h: PAGE.h }),
      list('lstPool', 'PoolItem', { at: 'top-right', x: -24, y: 20, w: RIGHT - 48, h: 308, columns: 4, gap: 12 }),
      tool('btnShop', 'stone', '兑换', -276),
      tool('btnGift', 'luck', '星币', -192),
      weeklyButton(pkgName),
      tool('btnHelp', 'help', '概率', -24),
      part(
        'starPartCom',
        { at: 'top-right', x: -24, y: 348, w: RIGHT - 48, h: 224, opaque: false },
        row({ live: true, y: 6, gap: 6 }, text('', '幸运值', { style: 'label' }), count('txtLuck1'), slash(), count('txtLuck2')),
        progLuck,
        drawButton('btnOpen1', '抽1次', 'txtZhe1', { y: 148, w: 248, h: 64 }, 'txtZheTime1'),
        drawButton('btnOpen2', '抽5次', 'txtZhe2', { x: 272, y: 136, w: 300, h: 88, style: 'primary' }, 'txtZheTime2'),
      ),
    ),
  )
}

/** `tables`: the prizes of these tables get large pictures as items of the package. */
export function treasureItems(...tables: ('treasure' | 'treasureExchange')[]) {
  // The number in a frame's key is the index of its quality, so there is a treasureFrame_1 but no
  // treasureFrame_0. In DaysFont the letters D, H, M and S stand for the units, so a text '3D'
  // shows 3天. The pictures of prizes are spread last, and a prize named like one of the other
  // items would replace it.
  return {
    PoolItem,
    comBanner: bare(352, 30, {}, rich('title', '', { size: 18, color: '#C9D4F0', w: 352, h: 30 })),
    stoneCom,
    skinCom: large(),
    headCom: bare(180, 180, { opaque: false }),
    DaysFont: numberFont({ D: '天', H: '时', M: '分', S: '秒' }, 18, theme.inkOnLamp),
    treasureFrame_null: bare(POOL_CELL.w, POOL_CELL.h, {}, well({ at: 'fill' }, text('', '敬请期待', { style: 'hint', at: 'center' }))),
    ...Object.fromEntries(theme.quality.slice(1).map((color, i) => [`treasureFrame_${i + 1}`, poolFrame(color)])),
    ...prizesAtLarge(tables),
  }
}
