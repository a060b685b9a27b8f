import { Color } from '#platform/util/Color'

/** "#RRGGBB" in any case, or channels from 0 to 255. */
export type ColorValue = string | { r: number; g: number; b: number; a?: number }

const shownAs = new Map<string, string>()

/** Replaces a colour on the screen: rules and tables name it as `named`, and it is shown as `shown` (both "#RRGGBB"). */
export function showColorAs(named: string, shown: string): void {
  shownAs.set(named.toUpperCase(), shown)
}

/** Always a new record, because the caller may change its own. */
export function toColor(value: ColorValue): Color {
  if (typeof value === 'string') return Color.fromHex(shownAs.get(value.toUpperCase()) ?? value)
  return new Color(value.r, value.g, value.b, value.a ?? 255)
}
