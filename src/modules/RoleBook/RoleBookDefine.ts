/*
 * Holds the state that the role book's panels have in common: an event bus, a guard against clicks
 * in quick succession and a pool of unlock animations. Everything is static, so it outlives a
 * single opening of the window; UiRoleBookWindow calls clearAllLockAni when it closes or shows a
 * tab other than the talents.
 */
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { RoleBookEvent } from '#modules/RoleBook/RoleBookEvent'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SharedFinger } from '#widgets/features/roles/roleLooks'
import type { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

export enum RoleSkinBtnType {
  typeBtnDdefault,
  typeBtnUp,
  typeBtnGrowUp,
  typeBtnEquip,
  typeBtnAttribute,
  typeBtnStory,
}

/** Shared by the panels of the role book. */
export class RoleBookDefine {
  static readonly moduleName = UIDefine.RoleBook
  /** ms */
  static readonly gapTime = 1000
  static readonly finger = new SharedFinger()
  private static curClickBtnTime = 0
  private static lastKind = RoleSkinBtnType.typeBtnDdefault
  /**
   * Every animation made since the last clearing, whether playing or idle; the idle ones are also
   * in freeLockAnis.
   */
  private static readonly allLockAnis = new Set<FuiComponent>()
  private static readonly freeLockAnis: FuiComponent[] = []

  static get bus(): LocalEventDispatcher {
    return LocalEventDispatcher.getInst(RoleBookDefine.moduleName)
  }

  static openTab(type: SeletRoleType): void {
    RoleBookDefine.bus.dispatchEvent(RoleBookEvent.OPEN_ROLE_PROP_EVENT, { type })
  }

  /** true: the click came too soon and is ignored. After a click on the experience button the next one always counts, so the button can be pressed quickly. */
  static checkGapTime(kind: RoleSkinBtnType, time = now()): boolean {
    if (RoleBookDefine.lastKind !== RoleSkinBtnType.typeBtnUp) {
      // With a click accepted at 5000, one at 5600 is refused and one at 6000 counts. A refused
      // click leaves the time alone, so it doesn't prolong the wait.
      if (time - RoleBookDefine.curClickBtnTime < RoleBookDefine.gapTime) return true
      RoleBookDefine.curClickBtnTime = time
    }
    RoleBookDefine.lastKind = kind
    return false
  }

  static playUnLockAni(parent: FuiComponent): void {
    const { allLockAnis } = RoleBookDefine
    const ani = RoleBookDefine.freeLockAnis.pop() ?? FuiPackage.create<FuiComponent>(RoleBookDefine.moduleName, 'UnLockAni')
    if (!ani) return
    allLockAnis.add(ani)
    parent.addChild(ani)
    ani.getTransition('t0').play(() => {
      ani.removeFromParent()
      // Goes back to the pool only after it has ended, so a playing animation isn't handed to a
      // second parent.
      RoleBookDefine.freeLockAnis.push(ani)
    })
  }

  static clearAllLockAni(): void {
    for (const ani of RoleBookDefine.allLockAnis) ani.dispose()
    RoleBookDefine.allLockAnis.clear()
    // The idle ones were disposed in the loop too, so none may stay here for pop to hand out.
    RoleBookDefine.freeLockAnis.length = 0
  }
}
