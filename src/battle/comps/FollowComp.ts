import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

/** Keeps an effect or a widget at another entity; it goes when that one does. */
export class FollowComp extends BaseComponent {
  static override readonly field = 'followComp'

  followKey = ''
  followTarget!: PositionComp
  followDis: DisplayComp | undefined = undefined
  /** From the target's position. */
  disX = 0
  disY = 0
  /** Above 0, the follower stands where the target was so many ms ago. */
  flowDelayTime = 0
  /** What it takes from the target. */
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

  /** Nothing once it has gone. */
  get target(): CoreEntity | undefined {
    const entity = this.followTarget?.entity
    return entity?.isAlive && entity.hashCode === this.followHash ? entity : undefined
  }
}
