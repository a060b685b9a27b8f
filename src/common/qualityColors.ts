import { ItemQuality, ItemQualityColor } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { showColorAs } from '#platform/ui/color'

const COLORS: Readonly<Record<number, string>> = {
  [ItemQuality.Green]: TypeDefine.QUALITY_GREEN,
  [ItemQuality.Blue]: TypeDefine.QUALITY_BLUE,
  [ItemQuality.Purple]: TypeDefine.QUALITY_PURPLE,
  [ItemQuality.Orange]: TypeDefine.QUALITY_ORANGE,
}

const LIGHT_COLORS: Readonly<Record<number, string>> = {
  [ItemQuality.Green]: ItemQualityColor.colorGreen,
  [ItemQuality.Blue]: ItemQualityColor.colorBlue,
  [ItemQuality.Purple]: ItemQualityColor.colorPurple,
  [ItemQuality.Orange]: ItemQualityColor.colorOrange,
}

/** Green, blue, purple and orange as the cells of items have them. */
const SOFT_COLORS = ['#6DBB6A', '#4E9DE6', '#A97BEA', '#F5A234']

/** Some texts name the four better qualities in colours that are too bright on our screens. Softer ones are drawn in place of `colors` (green to orange). */
export function softenQualityColors(colors: readonly string[]): void {
  for (const [i, color] of colors.entries()) showColorAs(color, SOFT_COLORS[i])
}

/** For names. Qualities above the best have its colour. */
export function getQualityColor(quality: number): string {
  return COLORS[Math.min(quality, ItemQuality.Orange)] ?? TypeDefine.QUALITY_WHITE
}

/** For descriptions. */
export function qualityLightColor(quality: number): string {
  return LIGHT_COLORS[quality] ?? ItemQualityColor.colorWhite
}
