import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { UIButton } from '#framework/ui/UIButton'

/** The higher of the player's star counts as a human and as a ghost in the free mode. */
export function starCount(): number {
  return GlobalValue.userInfo.getModeData(GameModeID.free).maxStar
}

/** `from` is included, `to` is not. */
export function hasStarsBetween(from: number, to: number): boolean {
  return starCount() >= from && starCount() < to
}

/** A button of the lobby for one feature. Its user calls `initView` once, and the subclass's update method whenever the data change. */
export abstract class FeatureButton extends UIButton {
  protected abstract update(): void
  protected abstract onFeature(): void

  initView(): void {
    this.onClick(this.onFeature, this)
    this.update()
  }

  needFingerTip(): boolean {
    return false
  }
}
