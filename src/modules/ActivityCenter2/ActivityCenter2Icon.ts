import { ActivityModuleType, LogId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { CMD } from '#net/CMD'
import type { Notification } from '#platform/notify/Notification'
import { BaseActivityCenterIcon } from '#widgets/icons/BaseActivityCenterIcon'

/** Opens the discount center. Its dot stays as long as one of the offers has one. */
export class ActivityCenter2Icon extends BaseActivityCenterIcon {
  override activityModuleType = ActivityModuleType.DISCOUNT_CENTER

  override listNotificationInterests(): string[] {
    return [...super.listNotificationInterests().filter((name) => name !== MainNotes.ANNOUNCEMENT_DATA_UPDATE), MainNotes.MODULE_CLOSED]
  }

  /** Offers that the player hasn't looked at are still marked when he leaves the center. */
  override handleNotification(note: Notification): void {
    if (note.name !== MainNotes.MODULE_CLOSED || note.body === UIDefine.ActivityCenter) super.handleNotification(note)
  }

  checkRedDotTip(note?: Notification): void {
    const { activityProxy } = MVCMgr
    // A center that is closing still counts as open while this notification is sent.
    const isOpen = note?.name !== MainNotes.MODULE_CLOSED && ModuleMgr.subModuleIsOpen(UIDefine.ActivityCenter, 'moduleType', this.activityModuleType)
    const source = isOpen
      ? undefined
      : activityProxy.getAllActivityInCenter(this.activityModuleType).find(({ id }) => activityProxy.isShowActivityTip(id, note))
    if (source) Log.d(this.getMediatorName(), `红点来自 特惠${source.id}`)
    this.redDotType(source ? RedDotType.EXCLAM : RedDotType.NONE)
  }

  override onIconClick(): void {
    LocalStorageMgr.instance.setLocalStorage('ActivityCenter2Icon_click', 'true')
    ModuleMgr.openModule(UIDefine.ActivityCenter, false, { moduleType: this.activityModuleType })
    this.redDotType(RedDotType.NONE)
    CMD.instance.operlog(LogId.Log_2036)
  }
}
