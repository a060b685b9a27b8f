import { Toasts } from '#framework/ui/Toasts'
import { FeatureButton, hasStarsBetween } from '#modules/HudMain/unopened/features/FeatureButton'

/** Shown shortly before the player unlocks the palace map. A tap tells which grade is needed. */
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
