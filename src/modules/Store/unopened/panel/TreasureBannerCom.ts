/*
 * Supplies the shared dark colours in reverse order, copied first because reverse() changes its
 * own array.
 */
import { BannerLine, DARK_COLORS } from '#widgets/features/shop/treasure/BannerLine'

export class TreasureBannerCom extends BannerLine {
  protected readonly colors = [...DARK_COLORS].reverse()
}
