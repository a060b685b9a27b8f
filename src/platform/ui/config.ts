import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import type { TextFont } from '#platform/engine/assets/TextFont'
import type { ColorValue } from '#platform/ui/color'

export const fuiConfig: {
  defaultFont: string
  /** ms that building over several frames may take in each slice. */
  asyncBuildBudget: number
  modalLayerColor: ColorValue
  /** URL of the sound for buttons without one of their own. */
  defaultButtonSound: string
  /**
   * For tests: packages hold only what other people's packages hold too. Optional children are left out, code can't use the names of pages, and a
   * window's frame has no close button that only the package asks for.
   */
  skipsOptional: boolean
} = {
  defaultFont: 'SimHei',
  asyncBuildBudget: 50,
  modalLayerColor: { r: 0, g: 0, b: 0, a: 204 },
  defaultButtonSound: '',
  skipsOptional: false,
}

type Font = BitmapFont | TextFont | string

const fonts = new Map<string, Font>()

/** A font can have several names. A page font has to be registered under its family name too. */
export function registerFont(name: string, font: Font): void {
  fonts.set(name, font)
}

/** null if nothing is registered under that name. */
export function registeredFont(name: string): Font | null {
  return fonts.get(name) ?? null
}
