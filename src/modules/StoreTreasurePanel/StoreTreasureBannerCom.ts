/*
 * A banner line that takes the light set of colors.
 */
import { BannerLine, LIGHT_COLORS } from '#widgets/features/shop/treasure/BannerLine'

export class StoreTreasureBannerCom extends BannerLine {
  protected readonly colors = LIGHT_COLORS
}
