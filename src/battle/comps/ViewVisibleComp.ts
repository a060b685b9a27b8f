import { ViewerSet } from '#battle/comps/ViewerSet'
import { BaseComponent } from '#battle/ecs/BaseComponent'

/** The viewers who see the entity, as `ViewSystem` finds out in every tick. */
export class ViewVisibleComp extends BaseComponent {
  static override readonly field = 'viewVisibleComp'

  /** false: the list of viewers isn't updated any more. */
  enable = true
  /** The `hashCode` of each viewer, or the name of the status rule that keeps the entity visible. */
  readonly viewerList = new ViewerSet()
  /** Whether the entity lies in somebody's visible area in this tick. */
  isInFanView = false
  /** Above 0: the squared distance from the viewed role or a light beyond which the entity is never seen. */
  viewDeep = -1
  /** Viewers of this role type always see the entity. */
  viewDisableRoleType = -1
  /** 1: always seen by its own camp; 2: by the other camps. */
  useViewByCamp = -1
  /** Whether a blinded viewer can still see it. */
  ignoreLostView = false
  /** User ids or entity keys of viewers who always see it. */
  readonly showViewList = new Set<string>()
  /** Whether the entity is shown even when it is out of view. */
  ignoreVisible = false

  get isInView(): boolean {
    return this.viewerList.size > 0
  }
}
