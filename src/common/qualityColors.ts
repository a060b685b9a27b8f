import { ItemQuality, ItemQualityColor } from '#common/define/enums/items'
import { TypeDefine } from '#common/define/TypeDefine'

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

/** For names. Qualities above the best have its colour. */
export function getQualityColor(quality: number): string {
  return COLORS[Math.min(quality, ItemQuality.Orange)] ?? TypeDefine.QUALITY_WHITE
}

/** For descriptions. */
export function qualityLightColor(quality: number): string {
  return LIGHT_COLORS[quality] ?? ItemQualityColor.colorWhite
}
