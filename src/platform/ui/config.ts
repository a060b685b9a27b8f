import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import type { TextFont } from '#platform/engine/assets/TextFont'
import type { ColorValue } from '#platform/ui/color'

export const fuiConfig: {
  defaultFont: string
  /** ms per frame for all asynchronous building together. */
  asyncBuildBudget: number
  modalLayerColor: ColorValue
  /** Item URL; a button without a sound of its own takes it. */
  defaultButtonSound: string
  /** Leaves out the children that packages may lack. For tests. */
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

/** A font can be registered under several names. A text needs the family's name for a font of the page. */
export function registerFont(name: string, font: Font): void {
  fonts.set(name, font)
}

/** What was registered under the name, null when nothing was. */
export function registeredFont(name: string): Font | null {
  return fonts.get(name) ?? null
}
