/*
 * Declares the money page: a grid of MoneyItem cards, plus one picture component for every pairing
 * of a currency with a level.
 */
import { MoneyName } from '#common/define/Enums'
import { bare, loader, numberFont, text, tile, uiPackage, use } from './kit/index'
import { CARD, heap } from './Store/common'
import { cardPrice, gridPage, LEVELS, PRICE_AT, packFace } from './Store/goods'

/**
 * The font address repeats the package name and the key AmountFont, and priceCom names the key
 * PriceCom, so renaming any of these must be done in both places.
 */
const MoneyItem = tile(
  '',
  CARD,
  loader('imageLoader', CARD),
  text('txtNum', '', { font: 'ui://StoreMoneyPanel/AmountFont', size: 28, color: '#FFFFFF', at: 'top', y: 146, w: CARD.w - 20, h: 40, align: 'center' }),
  use('priceCom', 'PriceCom', PRICE_AT),
)

/** Rows name these items in `resName`. */
const pictures = (['money', 'smoney'] as const).flatMap((kind) =>
  LEVELS.map((level) => [`${kind}${level}`, bare(CARD.w, CARD.h, {}, packFace(kind), heap(kind, level, { at: 'top', y: 28 }))]),
)

uiPackage('StoreMoneyPanel', {
  MainUI: gridPage('MoneyItem'),
  MoneyItem,
  PriceCom: cardPrice(),
  AmountFont: numberFont({ Y: MoneyName.smoney, T: MoneyName.money }, 28),
  ...Object.fromEntries(pictures),
})
