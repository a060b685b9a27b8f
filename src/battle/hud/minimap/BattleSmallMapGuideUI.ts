/*
 * Closes the guide by whichever comes first, the timer or a collision with an item. `setData`
 * starts both; the timer goes through `removeUI`, which plays the closing transition if the
 * package has one, while a collision calls `dispose` directly. Both ways pass through
 * `stopListening`, so the one that comes first calls off the other.
 */
import type { CollisionComp } from '#battle/comps/CollisionComp'
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattlePlugPkgName, RoleType } from '#common/define/Enums'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { CommConfig } from '#tables/readers/CommConfig'

/** Explains the minimap for the first seconds of a battle. It closes at once when a human steps on an item, because the list of items opens in its place. */
export class BattleSmallMapGuideUI extends FuiComponent {
  private closeTimer: TimerId = 0
  private collisions: CollisionComp | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.getTransition('t0').stop()
  }

  setData(viewer: CoreEntity): void {
    // For a ghost `collisions` stays undefined, so no listener is added and the timer is left to
    // close the guide.
    if (viewer.roleType !== RoleType.GHOST) this.collisions = viewer.collisionComp
    this.collisions?.addCollideEventListener(CombatDefine.TYPE_REMAIN, CombatDefine.EVENT_USER_ITEM_POINT, this.dispose, this)
    this.getTransition('t0').play()
    this.closeTimer = CombatApi.scope.once(() => this.removeUI(), CommConfig.inst.smallMapGuideShowTime)
  }

  removeUI(): void {
    // Comes before the transition, so that a collision while it plays can't dispose the view
    // halfway.
    this.stopListening()
    const hide = this.findTransition('t1')
    if (hide) hide.play(() => this.dispose())
    else this.dispose()
  }

  override dispose(): void {
    this.stopListening()
    super.dispose()
  }

  private stopListening(): void {
    CombatApi.scope.cancel(this.closeTimer)
    this.collisions?.removeCollideEventListener(CombatDefine.TYPE_REMAIN, CombatDefine.EVENT_USER_ITEM_POINT, this.dispose, this)
    // `dispose` runs this again after `removeUI`, and then finds no listener to remove.
    this.collisions = undefined
  }
}

bindToBattleUi(BattleSmallMapGuideUI, BattlePlugPkgName.BattleSmallMapGuideUI, 'humanMapUI', 'ghostMapUI')
