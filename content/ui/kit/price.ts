import { row } from './flow'
import { bare, holder } from './parts'
import type { Box } from './types'
import { text } from './words'

/** For the items that screens bind to `PriceCom`: currency and amount, or the word for free, and coupons behind them. All of it stays in the middle. */
export function price(w = 180, size = 24): Box {
  const sign = Math.round(1.2 * size)
  const amount = { style: 'number', size } as const
  return bare(
    w,
    sign + 8,
    { opaque: false, controllers: { free: ['no', 'yes'], quan: ['no', 'yes'] } },
    row(
      { name: 'grpPrice', live: true, at: 'center', gap: 8 },
      holder('currencyIcon', sign, sign, { show: { free: 'no' } }),
      text('txtPrice', '0', { ...amount, show: { free: 'no' } }),
      text('', '免费', { ...amount, color: 'good', show: { free: 'yes' } }),
      holder('quanIcon', sign, sign, { show: { quan: 'yes' } }),
      text('txtQuan', '0', { ...amount, color: 'accent', show: { quan: 'yes' } }),
    ),
  )
}
