/** Pictures that stand in bundles of their own, outside any package. */
import { drawBust, skinLooks } from '#content/skinLooks'
import type { Picture } from './Book'
import { ContentError } from './ContentError'
import { iconBody, iconWithShade } from './iconArt'
import { svg } from './svg'
import { theme } from './theme'
import { drawVoucher } from './vouchers'

export function sheet(w: number, h: number, inside: string, density?: Picture['density']): Picture {
  return { kind: 'picture', name: 'sheet', svg: svg(w, h, inside), w, h, density }
}

/** A sheet with figures or scenery, which may be stored with losses that nobody sees. */
export const painting = (...drawn: Parameters<typeof sheet>): Picture => ({ ...sheet(...drawn), painted: true })

/** Cut to a square with round corners. */
export function rounded(size: number, radius: number, inside: string): string {
  return `<clipPath id="round"><rect width="${size}" height="${size}" rx="${radius}"/></clipPath><g clip-path="url(#round)">${inside}</g>`
}

/** The colours of the qualities, mixed half with white. */
const TINTS = ['#E6D6B4', '#DCD9D2', '#B6DDB4', '#A6CEF2', '#D4BDF4', '#FAD099']
const SHADE = 3

const skinOf = (meaning: string) => Number(/^skin(\d+)$/.exec(meaning)?.[1] ?? 0)

export function isSign(name: string): boolean {
  const [meaning] = name.split('_')
  return !!(skinLooks[skinOf(meaning)] || drawVoucher(meaning, drawBust) || iconBody(meaning))
}

/** `name`: a meaning of `icons.ts`, with "_" and a quality for that tint, a name of `vouchers.ts`, or "skin" and a skin's id. Currencies keep their colours. */
export function sign(name: string, size: number): Picture {
  const [meaning, quality = 0] = name.split('_')
  const skin = skinOf(meaning)
  if (skin) {
    // A bust fills its cell, while other icons leave an edge free.
    const side = Math.round(size * 1.53)
    return sheet(side, side, rounded(side, side * 0.11, drawBust(skin, side)))
  }
  const voucher = drawVoucher(meaning, drawBust)
  if (voucher) {
    const side = Math.round(size * 1.5)
    return sheet(side, side, `<g transform="scale(${side / 110})">${voucher}</g>`)
  }
  if (!iconBody(meaning)) throw new ContentError(`a table names the unknown icon "${name}"`)
  const currency = (theme.currency as Record<string, readonly string[]>)[meaning]
  return sheet(size, size + SHADE, iconWithShade(meaning, 0, 0, size, currency?.join(' > ') ?? `#FFFDF4 > ${TINTS[Number(quality)]}`, SHADE))
}
