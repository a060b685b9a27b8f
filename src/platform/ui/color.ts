import { Color } from '#platform/util/Color'

/** "#RRGGBB" in any case, or channels from 0 to 255. */
export type ColorValue = string | { r: number; g: number; b: number; a?: number }

const shownAs = new Map<string, string>()

/** Rules and tables go on naming the one colour ("#RRGGBB"), and the screen shows the other. */
export function showColorAs(named: string, shown: string): void {
  shownAs.set(named.toUpperCase(), shown)
}

/** Always a record of its own: whoever gave the value may go on changing it. */
export function toColor(value: ColorValue): Color {
  if (typeof value === 'string') return Color.fromHex(shownAs.get(value.toUpperCase()) ?? value)
  return new Color(value.r, value.g, value.b, value.a ?? 255)
}
