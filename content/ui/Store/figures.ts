/** Roles and skins: the grid, and the recommendations. */
import type { Box, Place } from '../kit/index'
import { bare, button, drawing, glow, holder, iconButton, list, loader, panel, part, row, rule, text, theme, tile, use } from '../kit/index'
import { face } from '../kit/pictures'
import { buttonFace, buttonFaces, disabledLabel } from '../kit/surfaces'
import { path } from '../kit/svg'
import { CARD, CARDS, cardFace, edge, GROWS, priceTag, selectedEdge, shopPage, upperShape } from './common'

/** Captions of the button that leads elsewhere, by page of "ctrlState". An activity sets its own. */
const CAPTIONS = { 2: '查看详情', 3: '前往获取', 4: '前往活动', 5: '夺宝兑换', 6: '前往获取', 7: '前往获取', 8: '活动已结束', 9: '敬请期待' }
export const SALE_STATES = { ctrlState: 10 }

/** A mark for owned goods, a price, or a button that leads elsewhere; "ctrlState" shows one of them. */
export function offer(place: Place & Box, price: string, style: 'plain' | 'primary' = 'plain'): Box[] {
  const looks = { ctrlState: Object.fromEntries(Object.keys(CAPTIONS).map((page) => [page, { text: CAPTIONS[Number(page) as 2] }])) }
  const owned = [face(buttonFace('disabled', place.h), { at: 'fill' }), text('', '已拥有', { style: 'heading', color: disabledLabel, at: 'center' })]
  return [
    part('', { ...place, show: { ctrlState: 0 } }, ...owned),
    button('btnBuyRole', '', { ...place, style, show: { ctrlState: 1 } }),
    use('priceCom', price, { ...place, touch: false, show: { ctrlState: 1 } }),
    button('btnOwned', '', { ...place, size: 26, show: { ctrlState: Object.keys(CAPTIONS).map(Number) }, looks }),
  ]
}

const FIGURE_CARD = { w: CARD.w, h: 340 }
const PICTURE = { w: CARD.w, h: 208 }
/** The client draws figures a little small for the card; so large, the highest hats just fit. */
const LARGER = 1.2
/** Makes a skeleton as large as the pictures beside it. */
const SKELETON_SCALE = 0.61

const NAME = { w: 222, h: 48 }
/** The client makes the name's picture itself, and its plate 25 higher than that. */
const NAME_MARGIN = 25

/** `withImage`: the name's picture takes the place of an image. */
export const roleListItem = (withImage: boolean) =>
  bare(
    FIGURE_CARD.w,
    FIGURE_CARD.h,
    { as: 'radio', controllers: SALE_STATES },
    cardFace(FIGURE_CARD.w, FIGURE_CARD.h, theme.night[4], 256),
    part(
      'roleBox',
      { ...PICTURE, mask: 'outline' },
      upperShape('outline'),
      part('roleBgImg', { w: PICTURE.w / LARGER, h: PICTURE.h / LARGER, scale: LARGER }),
      holder('roleDbCom', 2, 2, { x: PICTURE.w / 2, y: PICTURE.h - 12, scale: SKELETON_SCALE, touch: false }),
    ),
    withImage
      ? part('nameCom', { x: 12, y: 208, ...NAME, opaque: false, controllers: { type: 2 } }, loader('imgName', NAME))
      : holder('nameCom', NAME.w, NAME.h + NAME_MARGIN, { x: 12, y: 208 }),
    ...offer({ at: 'bottom', y: -12, w: CARD.w - 24, h: 64 }, 'PriceCom1'),
    edge(theme.brass[2], 2),
    selectedEdge(),
  )

/** The client makes the list exactly as wide as its columns, so a scroll bar would lie on the cards. The next row, half in view, says as much. */
export const rolePage = (cell: string) => shopPage({}, list('roleList', cell, { ...CARDS, scroll: { bars: 'none' } }))

// Recommendations

const RING_CARD = { w: 108, h: 140 }
const RING_GAP = 10
const RING_WIDTH = 3 * RING_CARD.w + 2 * RING_GAP
const STAGE = 760
const GOODS = { w: 260, h: 136 }
/** Distance of the words beside the figure from the page's right edge. */
const ASIDE = GOODS.w + 16 + 24

const SHADE = 30
/** The card ends at the figure's hands; without it, splinters of them would show in the corners. */
const shade = drawing(
  16,
  SHADE,
  `<linearGradient id="shade" x2="0" y2="1"><stop stop-color="${theme.night[1]}" stop-opacity="0"/><stop offset="0.6" stop-color="${theme.night[1]}"/></linearGradient><rect width="16" height="${SHADE}" fill="url(#shade)"/>`,
  { name: 'shade', slice: [4, 0, 4, 0], density: 1 },
)

const RecommendRoleItem = bare(
  RING_CARD.w,
  RING_CARD.h,
  { as: 'button', controllers: { state: ['empty', 'filled'], select: 2 } },
  cardFace(RING_CARD.w, RING_CARD.h, theme.night[4], RING_CARD.h),
  part(
    '',
    { at: 'center', w: RING_CARD.w - 12, h: RING_CARD.h - 12, clip: true, show: { state: 'filled' } },
    holder('roleBgImg', RING_CARD.w - 12, RING_CARD.h - 12, { y: -90 }),
    holder('roleImg', RING_CARD.w - 12, RING_CARD.h - 12, { y: -14 }),
    face(shade, { at: 'bottom', w: RING_CARD.w - 12, h: SHADE }),
  ),
  edge(theme.lamp[1], 3, { show: { select: 1 } }),
)

const ICON = { x: 12, y: 46, size: 72 }

/** `iconScale`: by which the client scales the icon about its middle. */
function recommendItem(iconScale: number): Box {
  const size = ICON.size / iconScale
  const margin = (size - ICON.size) / 2
  return tile(
    '',
    GOODS,
    cardFace(GOODS.w, GOODS.h, theme.quality[3], GOODS.h),
    holder('itemIcon', size, size, { x: ICON.x - margin, y: ICON.y - margin }),
    text('txtName', '', { style: 'heading', size: 22, x: 16, y: 10, w: GOODS.w - 32, optional: true }),
    use('priceCom', 'PriceCom3', { at: 'bottom-right', x: -14, y: -22 }),
  )
}

/** The stage is higher on a tablet; the figure stays at its front. */
const ON_THE_FLOOR = { follow: { '': ['center-center', 'bottom-bottom'] } } as const
const aside = (y: number, x = 0) => ({ at: 'top-right', x: -ASIDE + x, y }) as const

/** In the panel's colours, over the corners of a scene that lies on it. */
const corners = drawing(
  32,
  32,
  path('M0 0H32V32H0ZM12 0A12 12 0 0 0 0 12V20A12 12 0 0 0 12 32H20A12 12 0 0 0 32 20V12A12 12 0 0 0 20 0Z', `${theme.night[3]} > ${theme.night[2]}`, {
    more: 'fill-rule="evenodd"',
  }),
  { name: 'corners', slice: [12, 12, 12, 12] },
)

const DUSK = 160
/** Darkens the scenery behind words, from nothing at its left edge. */
const dusk = drawing(
  DUSK + 16,
  16,
  `<linearGradient id="dusk"><stop stop-color="${theme.night[0]}" stop-opacity="0"/><stop offset="0.9" stop-color="${theme.night[0]}" stop-opacity="0.6"/></linearGradient><rect width="${DUSK + 16}" height="16" fill="url(#dusk)"/>`,
  { name: 'dusk', slice: [DUSK, 4, 4, 4], density: 1 },
)

/** `withFilm`: shows the role's name as a picture, and a button for its film. */
export function recommendPage(price: string, withFilm: boolean): Box {
  const words = { w: RING_WIDTH }
  return shopPage(
    { controllers: { ...SALE_STATES, roleType: 3 } },
    panel({ w: STAGE, h: 592, ...GROWS }),
    part('skinBgCom', { x: 8, y: 8, w: STAGE - 16, h: 576, clip: true, touch: false, ...GROWS }),
    face(dusk, { ...aside(8, 16), w: RING_WIDTH + 40 + DUSK, h: 576, touch: false, follow: { '': ['right-right', 'height'] } }),
    face(corners, { x: 8, y: 8, w: STAGE - 16, h: 576, touch: false, ...GROWS }),
    glow(420, { x: -14, y: 110, alpha: 0.25, ...ON_THE_FLOOR }),
    holder('roleSkinCom', 2, 2, { x: 177, y: 502, scale: 1.25, touch: false, ...ON_THE_FLOOR }),
    holder('nameImg', 240, 48, { x: 56, y: 522, ...ON_THE_FLOOR }),
    holder('descBgCom', RING_WIDTH, 36, aside(32)),
    ...(withFilm ? [holder('nameCom', RING_WIDTH - 110, 36, aside(32)), iconButton('btnSkillVideo', 'skill', '技能', aside(24))] : []),
    holder('descCom', RING_WIDTH, 36, aside(84)),
    text('txtSkin', '', { style: 'heading', color: 'accent', ...aside(84), w: RING_WIDTH - 110, align: 'right', optional: true }),
    rule(RING_WIDTH, aside(134)),
    text('txtGoods', '', { ...aside(150), ...words, h: 68, optional: true }),
    ...offer({ ...aside(268), ...words, h: 88 }, price, 'primary'),
    list('roleList', 'RecommendRoleItem', {
      ...aside(400),
      ...words,
      h: 168,
      follow: { '': ['right-right', 'bottom-bottom'] },
      axis: 'x',
      gap: RING_GAP,
      verticalAlign: 'middle',
      select: 'none',
      scroll: { bars: 'none' },
    }),
    list('itemList', 'RecommendItem', { at: 'top-right', w: GOODS.w, h: 592, gap: 16, select: 'none', follow: { '': ['right-right', 'height'] } }),
  )
}

/** A price for `PriceCom`, which lies on a button of its own. */
function priceOnButton(size: number, color: string): Box {
  const amount = { style: 'number', size, color } as const
  const sign = Math.round(size * 1.2)
  return bare(
    200,
    64,
    { opaque: false, controllers: { free: ['no', 'yes'] } },
    row(
      { name: 'grpPrice', live: true, at: 'center', gap: 8 },
      holder('currencyIcon', sign, sign, { show: { free: 'no' } }),
      text('txtPrice', '0', { ...amount, show: { free: 'no' } }),
      text('', '免费', { ...amount, show: { free: 'yes' } }),
    ),
  )
}

export const cardOfferPrice = () => priceOnButton(26, 'main')
export const largeOfferPrice = () => priceOnButton(34, buttonFaces.primary.label)
export const recommendItems = (iconScale: number) => ({ RecommendRoleItem, RecommendItem: recommendItem(iconScale), PriceCom3: priceTag(150, 52) })
