import { CallBackVo } from '#common/CallBackVo'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { ActivityUpdate } from '#models/ActivityProxy'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { BaseActivityMediator } from '#models/activity/BaseActivityMediator'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { showOrDelayRewardTip } from '#models/activity/newRewardTip'
import { assets } from '#platform/engine/assets/assets'
import { guard } from '#platform/engine/current'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'
import type { GameIconPanle } from '#widgets/icons/GameIconPanle'

/** A requested icon. If the entry is removed while the icon is loading, the icon is dropped. */
interface IconEntry {
  /** undefined while it is loading, and after a failure. */
  icon?: BaseActivityIconMediator
}

/** Shows the activities' icons in the lobby, and tells icons and pages about changed records. */
export class ActivityMediator extends Mediator {
  static override readonly NAME = 'ActivityMediator'

  private m_pIconPanle!: GameIconPanle
  private readonly m_pIconDic = new Map<number, IconEntry>()
  /** Pages from their opening until they are disposed. */
  private readonly m_pActivityDic = new Map<number, BaseActivityMediator>()

  private readonly handlers: Record<string, ((body: Notification['body']) => void) | undefined> = {
    [MainNotes.SCREEN_PADDING_INITED]: () => this.m_pIconPanle.onPanleResize(),
    [MainNotes.ICON_PANEL_CREATE]: ({ box }) => this.placePanel(box),
    [MainNotes.ICON_PANEL_POS_CHANGE]: () => this.m_pIconPanle.updateIconPos(),
    [MainNotes.LOAD_ACTIVITY_ICON]: ({ activityId }) => {
      if (activityId) this.loadActivityIcon(Number(activityId))
    },
    [MainNotes.REMOVE_ACTIVITY_ICON]: ({ activityId }) => {
      if (activityId) this.removeActivityIcon(Number(activityId))
    },
    [MainNotes.ACTIVITY_OPEN_COMPLETE]: ({ mediator, activityId }) => {
      if (mediator && activityId) this.m_pActivityDic.set(Number(activityId), mediator)
    },
    [MainNotes.ACTIVITY_DISPOSED]: ({ activityId }) => this.m_pActivityDic.delete(Number(activityId)),
    [MainNotes.UPDATE_USER_ACTIVITY_INFO]: (changed) => this.updateIconsAndPages(changed),
    // Each new day begins with it.
    [MainNotes.USER_DATA_UPDATE]: () => this.removeEndedIcons(),
    [MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA]: ({ activityId }) => this.m_pIconDic.get(Number(activityId))?.icon?.updateCustomData(),
  }

  setIconPanle(panel: GameIconPanle): void {
    this.m_pIconPanle = panel
  }

  override listNotificationInterests(): string[] {
    return MVCMgr.activityProxy.concatActivityNotiInterests(Object.keys(this.handlers))
  }

  override handleNotification(note: Notification): void {
    this.handlers[note.name]?.(note.body ?? {})
    if (note.name !== MainNotes.SCREEN_PADDING_INITED) this.checkNewReward(note)
  }

  checkNewReward(note: Notification): void {
    // The rules read the signed-in player, but the roles are announced before the player's record has arrived.
    if (GlobalValue.userInfo && MVCMgr.activityProxy.checkNewReward(note)) showOrDelayRewardTip()
  }

  /** The icon's class comes with the activity's bundle. */
  loadActivityIcon(id: number): void {
    const row = ActivityConfig.inst.getTypeData(id)
    if (!row) {
      console.error(`活动ID不存在：${id}`)
      return
    }
    if (this.m_pIconDic.has(id)) return
    const entry: IconEntry = {}
    this.m_pIconDic.set(id, entry)
    assets.loadBundle(row.moduleName, null, (error) => {
      if (error || this.m_pIconDic.get(id) !== entry) return
      const Icon = ActivityMgr.activityIconDefines.get(row.moduleName)
      if (!Icon) {
        console.error(`当前不存在模块定义：${row.moduleName}`)
        return
      }
      const icon = new Icon()
      icon.activityId = id
      icon.typeData = row
      icon.setSkin(new CallBackVo(this.showIcon, this, entry, icon))
    })
  }

  removeActivityIcon(id: number): void {
    const icon = this.m_pIconDic.get(id)?.icon
    this.m_pIconDic.delete(id)
    if (!icon) return
    if (this.facade.retrieveMediator(icon.getMediatorName()) === icon) this.facade.removeMediator(icon.getMediatorName())
    icon.dispose()
    this.m_pIconPanle.removeIcon(icon)
  }

  /** As at the next login, which loads only those of running activities. */
  private removeEndedIcons(): void {
    for (const [id, { icon }] of [...this.m_pIconDic]) if (icon?.typeData.hasEnded) this.removeActivityIcon(id)
  }

  private showIcon(entry: IconEntry, icon: BaseActivityIconMediator): void {
    if (this.m_pIconDic.get(icon.activityId) !== entry) {
      icon.dispose()
      return
    }
    this.m_pIconPanle.addIcon(icon)
    entry.icon = icon
    this.facade.registerMediator(icon)
    icon.init(MVCMgr.activityProxy.userActivityData)
  }

  private placePanel(box: FuiComponent): void {
    const panel = this.m_pIconPanle
    panel.clearRelations()
    box.addChild(panel)
    panel.setSize(box.width, box.height)
    panel.addRelation(box, 'size')
    panel.updateIconPos()
  }

  /** Icons and pages get all the data once for each changed key that they listen to. An error in one doesn't stop the others. */
  private updateIconsAndPages(changed: ActivityUpdate): void {
    const data = MVCMgr.activityProxy.userActivityData
    const changedOf = (interests: FieldInterests) => interests.filter((key) => key in changed)
    for (const { icon } of [...this.m_pIconDic.values()]) {
      // The icon may have removed itself during the first call.
      for (const _ of changedOf(icon?.listFieldInterests ?? [])) if (icon?.icon) guard(icon.setUserActivityInfo, icon, data, true)
    }
    for (const page of [...this.m_pActivityDic.values()]) {
      for (const key of changedOf(page.listFieldInterests())) guard(page.setUserActivityInfo, page, data, true, key)
    }
  }
}

MVCMgr.enter('ActivityMediator', ActivityMediator)
