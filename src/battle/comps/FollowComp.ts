import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'

/** Keeps an effect or a widget at another entity, and removes it together with that one. */
export class FollowComp extends BaseComponent {
  static override readonly field = 'followComp'

  followKey = ''
  followTarget!: PositionComp
  followDis: DisplayComp | undefined = undefined
  /** Offset from the target's position. */
  disX = 0
  disY = 0
  /** The follower is shown where the target was this many ms ago. */
  flowDelayTime = 0
  /** Whether it copies the target's visibility, alpha and angle. */
  flowVisible = true
  flowAlpha = true
  flowAngle = true
  private readonly followed = new Held()

  follow(target: CoreEntity): void {
    this.followKey = target.key
    this.followed.hold(target)
    this.followTarget = target.positionComp!
    this.followDis = target.displayComp
  }

  /** undefined after the target was removed. */
  get target(): CoreEntity | undefined {
    return this.followed.entity
  }
}
