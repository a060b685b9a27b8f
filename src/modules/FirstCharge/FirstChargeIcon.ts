import { LogId, RedDotId, RedDotType, TaskState } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { CMD } from '#net/CMD'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

const CLICKED_KEY = 'FirstChargeIcon_click'

/** The offer for a first purchase. It shows one of the two rewards, and is removed when both are taken. */
export class FirstChargeIcon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    return [this.activityId]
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
    const hasDot = MVCMgr.activityProxy.isShowActivityTip(this.activityId) || !LocalStorageMgr.instance.getLocalStorage(CLICKED_KEY)
    this.redDotType(hasDot ? RedDotType.EXCLAM : RedDotType.NONE)
    if (this.typeData.isDisplay) this.showOpenReward()
    else this.removeIcon()
  }

  /** While neither is taken, the icon shows them in turn, changing with each login. */
  private showOpenReward(): void {
    const { finish, state1, state2 } = MVCMgr.activityProxy.getFirstChargeState()
    const rewardC = this.icon?.getController('c1')
    if (finish || !rewardC) return
    const taken = [state1, state2].indexOf(TaskState.RECEIVED_REWARD)
    rewardC.selectedIndex = taken < 0 ? LocalStorageMgr.instance.getLoginCount() % 2 : 1 - taken
  }

  override onIconClick(): void {
    super.onIconClick()
    LocalStorageMgr.instance.setLocalStorage(CLICKED_KEY, 'true')
    this.redDotType(RedDotType.NONE)
    CMD.instance.operlog(LogId.Log_2010)
  }
}
