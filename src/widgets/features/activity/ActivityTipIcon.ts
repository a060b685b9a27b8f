import type { LogId, RedDotId } from '#common/define/Enums'
import { RedDotType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { CMD } from '#net/CMD'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

export interface IconPlan {
  dot: RedDotId
  /** The key under which the device remembers the first tap; until then the icon has a dot. */
  clickKey?: string
  log?: LogId
}

/** The usual icon of an activity: it shows the activity's dot, and goes when the centers no longer list it. */
export abstract class ActivityTipIcon extends BaseActivityIconMediator {
  protected abstract readonly plan: IconPlan

  override get listFieldInterests(): FieldInterests {
    return [this.activityId]
  }

  override initView(): void {
    this.redDotId(this.plan.dot)
  }

  override onSetEmptyActivityInfo(): void {
    this.updateAct()
  }

  override onSetUserActivityInfo(): void {
    this.updateAct()
  }

  /** Called for the notifications that a subclass lists as its interests. */
  override handleNotification(): void {
    this.updateAct()
  }

  protected updateAct(): void {
    if (!this.typeData.isDisplay) {
      this.removeIcon()
      return
    }
    const { clickKey } = this.plan
    const isUntouched = !!clickKey && !LocalStorageMgr.instance.getLocalStorage(clickKey)
    this.redDotType(isUntouched || MVCMgr.activityProxy.isShowActivityTip(this.activityId) ? RedDotType.EXCLAM : RedDotType.NONE)
  }

  override onIconClick(): void {
    const { clickKey, log } = this.plan
    super.onIconClick()
    if (log) CMD.instance.operlog(log)
    if (clickKey) LocalStorageMgr.instance.setLocalStorage(clickKey, 'true')
    this.redDotType(RedDotType.NONE)
  }
}
