/** The item page and the packs of currency. */
import type { Box } from '../kit/index'
import { bare, glow, holder, list, loader, text, theme, use } from '../kit/index'
import { CARD, CARDS, cardFace, heap, priceTag, selectedEdge, shopPage } from './common'

/**
 * Both the item card and the pack cards pass this to cardFace, so changing it alters the two kinds
 * together.
 */
const TINT_HEIGHT = 200
/**
 * A negative y at the bottom lifts the price 12 above the card's lower edge. Item cards and the
 * Words item of a pack share it, so prices stand at one height across the grids.
 */
export const PRICE_AT = { at: 'bottom', y: -12 } as const
/**
 * The length gives the pages of the `level` controller and each value is one page's index, so the
 * numbers must run from 0 without gaps.
 */
export const LEVELS = [0, 1, 2, 3]

export const cardPrice = () => priceTag(CARD.w - 24)

export const gridPage = (cell: string) => shopPage({}, list('goodsList', cell, CARDS))

export const goodsListItem = () =>
  bare(
    CARD.w,
    CARD.h,
    { as: 'radio' },
    cardFace(CARD.w, CARD.h, theme.quality[3], TINT_HEIGHT),
    glow(170, { at: 'top', y: -20, h: 160, alpha: 0.25 }),
    holder('itemIcon', 120, 92, { at: 'top', y: 16 }),
    text('txtName', '', { style: 'heading', size: 24, at: 'top', y: 112, w: CARD.w - 20, align: 'center' }),
    text('txtDesc', '', { style: 'hint', color: '#C9D4F0', at: 'top', y: 146, w: CARD.w - 28, h: 52, align: 'center', shrink: true }),
    use('priceCom', 'PriceCom2', PRICE_AT),
    selectedEdge(),
  )

export const packFace = (kind: 'money' | 'smoney') => cardFace(CARD.w, CARD.h, theme.currency[kind][1], TINT_HEIGHT)

/** The item of a pack with its heap, which the first controller chooses, and the item that its loader shows. */
export function packItems(kind: 'money' | 'smoney', name: string): Record<string, Box> {
  // A pack's figures are an item apart from its card; the card has just a loader, pointed at this
  // item by name.
  const words = bare(
    CARD.w,
    CARD.h,
    {},
    text('txtNum', '', { style: 'number', size: 32, at: 'top', y: 144, w: CARD.w - 20, align: 'center' }),
    use('priceCom', 'PriceCom', PRICE_AT),
  )
  const card = bare(
    CARD.w,
    CARD.h,
    { controllers: { level: LEVELS.length } },
    packFace(kind),
    ...LEVELS.map((level) => heap(kind, level, { at: 'top', y: 28, show: { level } })),
    loader('itemLoader', { ...CARD, url: `${name}Words` }),
  )
  // Both keys must land in the same package under these names, since the loader's url is the bare
  // name: for 'MoneyItem' it asks for 'MoneyItemWords'.
  return { [`${name}Words`]: words, [name]: card }
}
