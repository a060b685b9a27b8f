import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { UIButton } from '#framework/ui/UIButton'

/** The better of the player's two ladders in the free mode. */
export function starCount(): number {
  return GlobalValue.userInfo.getModeData(GameModeID.free).maxStar
}

/** `to` is the first count that is too high. */
export function hasStarsBetween(from: number, to: number): boolean {
  return starCount() >= from && starCount() < to
}

/** The lobby's entry of one feature. Its host calls `initView` once, and the update method whenever the data change. */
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
