import { Toasts } from '#framework/ui/Toasts'
import { FeatureButton, hasStarsBetween } from '#modules/HudMain/features/FeatureButton'

/** Shortly before the palace map opens, says what it takes. */
export class HudPalaceCom extends FeatureButton {
  updateCustomData(): void {
    this.update()
  }

  protected update(): void {
    this.visible = hasStarsBetween(7, 11)
  }

  protected onFeature(): void {
    Toasts.show('任意阵营达到白银才能开启地宫地图')
  }
}
