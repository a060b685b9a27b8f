import { row } from './flow'
import { bare, holder, part } from './parts'
import { face } from './pictures'
import { plainFace } from './surfaces'
import { theme } from './theme'
import type { Box, Place } from './types'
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

/** What something cost before: code writes the sum into the title. The stroke is as long as the words. */
export function oldPrice(name: string, place: Place): Box {
  const style = { size: 20, color: '#C9D4F0' }
  const words = row({ name: 'words', live: true, at: 'left', gap: 6 }, text('', '原价', style), text('title', '0', style))
  const stroke = face(plainFace, { at: 'left', w: words.w, h: 2.5, follow: { words: 'width' } }, theme.seal[0])
  return part(name, { as: 'label', opaque: false, h: 28, ...place }, words, stroke)
}
