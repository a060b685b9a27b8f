import { ItemQuality, ItemQualityColor } from '#common/define/Enums'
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

/** The colours of names are too bright on our screens. These, which the cells of items have too, are drawn in place of them. */
export const softerQualityColors: Readonly<Record<string, string>> = {
  [TypeDefine.QUALITY_GREEN]: '#6DBB6A',
  [TypeDefine.QUALITY_BLUE]: '#4E9DE6',
  [TypeDefine.QUALITY_PURPLE]: '#A97BEA',
  [TypeDefine.QUALITY_ORANGE]: '#F5A234',
}

/** For names. Qualities above the best have its colour. */
export function getQualityColor(quality: number): string {
  return COLORS[Math.min(quality, ItemQuality.Orange)] ?? TypeDefine.QUALITY_WHITE
}

/** For descriptions. */
export function qualityLightColor(quality: number): string {
  return LIGHT_COLORS[quality] ?? ItemQualityColor.colorWhite
}
