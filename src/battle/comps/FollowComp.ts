import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

/** Keeps an effect or a widget at another entity, and removes it together with that one. */
export class FollowComp extends BaseComponent {
  static override readonly field = 'followComp'

  followKey = ''
  followTarget!: PositionComp
  followDis: DisplayComp | undefined = undefined
  /** Offset from the target's position. */
  disX = 0
  disY = 0
  /** The follower is shown where the target was so many ms ago. */
  flowDelayTime = 0
  /** Whether it copies the target's visibility, alpha and angle. */
  flowVisible = true
  flowAlpha = true
  flowAngle = true
  private followHash = ''

  follow(target: CoreEntity): void {
    this.followKey = target.key
    this.followHash = target.hashCode
    this.followTarget = target.positionComp!
    this.followDis = target.displayComp
  }

  /** undefined after the target was removed. */
  get target(): CoreEntity | undefined {
    const entity = this.followTarget?.entity
    return entity?.isAlive && entity.hashCode === this.followHash ? entity : undefined
  }
}
