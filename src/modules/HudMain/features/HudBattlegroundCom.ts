import { Toasts } from '#framework/ui/Toasts'
import { FeatureButton, hasStarsBetween } from '#modules/HudMain/features/FeatureButton'

/** Shortly before the battleground opens, says what it takes. */
export class HudBattlegroundCom extends FeatureButton {
  updateBattlegroundData(): void {
    this.update()
  }

  protected update(): void {
    this.visible = hasStarsBetween(2, 4)
  }

  protected onFeature(): void {
    Toasts.show('任意阵营达到青铜1才能进入菁英选拔')
  }
}
