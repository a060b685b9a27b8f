import { LogId, RedDotId, RedDotType, TaskState } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { CMD } from '#net/CMD'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

const CLICKED = 'FirstChargeIcon_click'

/** The offer for a first purchase. It shows one of the two rewards, and goes when both are taken. */
export class FirstChargeIcon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    return [1]
  }

  override initView(): void {
    this.redDotId(RedDotId.FirstCharge)
  }

  override onSetEmptyActivityInfo(): void {
    this.updateAct()
  }

  override onSetUserActivityInfo(): void {
    this.updateAct()
  }

  updateAct(): void {
    const hasDot = MVCMgr.activityProxy.isShowActivityTip(this.activityId) || !LocalStorageMgr.instance.getLocalStorage(CLICKED)
    this.redDotType(hasDot ? RedDotType.EXCLAM : RedDotType.NONE)
    if (this.typeData.isDisplay) this.showOpenReward()
    else this.removeIcon()
  }

  /** While both are open they take turns, from login to login. */
  private showOpenReward(): void {
    const { finish, state1, state2 } = MVCMgr.activityProxy.getFirstChargeState()
    const look = this.icon?.getController('c1')
    if (finish || !look) return
    const taken = [state1, state2].indexOf(TaskState.RECEIVED_REWARD)
    look.selectedIndex = taken < 0 ? LocalStorageMgr.instance.getLoginCount() % 2 : 1 - taken
  }

  override onIconClick(): void {
    super.onIconClick()
    LocalStorageMgr.instance.setLocalStorage(CLICKED, 'true')
    this.redDotType(RedDotType.NONE)
    CMD.instance.operlog(LogId.Log_2010)
  }
}
