import type { CallBackVo } from '#common/CallBackVo'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

const UNLOCK_MS = 1200

/** Shared by the panels of the equipment screen. */
export class RoleEquipDefine {
  static readonly moduleName = UIDefine.RoleEquip
  /** There is only one, which moves to the slot that opens. */
  private static unlockAni: FuiComponent | undefined
  private static timer: TimerId = 0

  static get bus(): LocalEventDispatcher {
    return LocalEventDispatcher.getInst(RoleEquipDefine.moduleName)
  }

  /** Shows on `parent` how a slot opens. `callback` is called when that is over, unless `resetData` or another slot ends it earlier. */
  static playUnLockAni(parent: FuiComponent, callback: CallBackVo): void {
    RoleEquipDefine.resetData()
    if (!RoleEquipDefine.unlockAni || RoleEquipDefine.unlockAni.isDisposed) {
      RoleEquipDefine.unlockAni = FuiPackage.create<FuiComponent>(RoleEquipDefine.moduleName, 'UnLockAni')!
    }
    const ani = parent.addChild(RoleEquipDefine.unlockAni)
    ani.visible = true
    ani.getTransition('t1').play()
    RoleEquipDefine.timer = timers.once(() => {
      ani.visible = false
      callback.apply()
    }, UNLOCK_MS)
  }

  static resetData(): void {
    timers.clear(RoleEquipDefine.timer)
    if (RoleEquipDefine.unlockAni) RoleEquipDefine.unlockAni.visible = false
  }
}
