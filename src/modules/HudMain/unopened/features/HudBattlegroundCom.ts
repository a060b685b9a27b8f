import { Toasts } from '#framework/ui/Toasts'
import { FeatureButton, hasStarsBetween } from '#modules/HudMain/unopened/features/FeatureButton'

/** Shown shortly before the player unlocks the battleground. A tap tells which grade is needed. */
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
