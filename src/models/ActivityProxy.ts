import { ActivityModuleType, TopTipType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import { ActivityDefine } from '#models/activity/ActivityDefine'
import * as states from '#models/activity/activityStates'
import { showOnTop } from '#models/topLayer'
import type { ActivityData } from '#models/vo/ActivityInfo'
import { ActivityInfo } from '#models/vo/ActivityInfo'
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { Notification } from '#platform/notify/Notification'
import { Tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

/** Data that an activity's page and rule store for the run, mostly what the player has seen. */
// biome-ignore lint/suspicious/noExplicitAny: each activity has fields of its own
export type CustomData = Record<string, any>

/** By activity id. */
export type UserActivityData = Readonly<Record<number | string, ActivityInfo | undefined>>

/** Records by activity id. `isAllActivity`: they are all records of the player. */
export type ActivityUpdate = Record<number, ActivityData> & { isAllActivity?: boolean | number }

/** The announcement for the current version. */
export interface Announcement {
  title?: string
  info?: string
  imgRes?: string
  isRead?: number | boolean
}

const TAG = 'ActivityProxy'
/** Notifications that concern every activity. */
const NOTES_FOR_ALL: string[] = [MainNotes.UPDATE_USER_ACTIVITY_INFO, MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA]

/** The player's activities. Their records only come as pushes: after every operation the server sends the changed ones. */
export class ActivityProxy extends BaseProxy {
  static override readonly NAME = 'ActivityProxy'

  /** There is a new reward, but its tip has to wait until the lobby is shown. */
  isNewRewardTipDelayed = false
  /** A center is being opened. Popups wait until it is open. */
  activityCenterIsOpening = false

  private readonly m_pDic: Record<string, ActivityInfo> = {}
  private readonly m_pCustomDataDic: Record<number, CustomData> = {}
  private readonly redDotCache: Record<number, number> = {}
  private announcementData: Announcement | undefined

  /** Seconds by which the device's local time is behind UTC; below 0 east of it. */
  get timeZoneOffset(): number {
    return 60 * ServerTime.instance.getServerDate().getTimezoneOffset()
  }

  // --- records and custom data

  get userActivityData(): UserActivityData {
    return this.m_pDic
  }

  getActivityData(id: number): ActivityInfo | undefined {
    return this.m_pDic[id]
  }

  /** Each record is replaced as a whole. */
  updateUserActivityData(body: ActivityUpdate): void {
    for (const [id, record] of Object.entries(body)) {
      if (!/^\d+$/.test(id) || typeof record !== 'object' || !record) continue
      this.m_pDic[id] ??= new ActivityInfo()
      this.m_pDic[id].activityData = record
    }
    this.sendNotification(MainNotes.UPDATE_USER_ACTIVITY_INFO, body)
  }

  getCustomData(id: number): CustomData | undefined {
    return this.m_pCustomDataDic[id]
  }

  /** Without `data` the entry is removed. */
  setCustomData(id: number, data?: CustomData | null, notify = true): void {
    if (data) this.m_pCustomDataDic[id] = data
    else delete this.m_pCustomDataDic[id]
    if (notify) this.sendNotification(MainNotes.UPDATE_USER_ACTIVITY_CUSTOM_DATA, { activityId: id, data })
  }

  // --- red dots and rewards

  /** Whether the notification concerns the activity. */
  isMatchNotiInterests(id: number, { name }: Notification): boolean {
    return NOTES_FOR_ALL.includes(name) || !!ActivityDefine.ruleDic[id]?.noticeInterests?.includes(name)
  }

  /** Adds the notifications that any rule needs to `list`. */
  concatActivityNotiInterests(list: string[] = []): string[] {
    for (const name of Object.values(ActivityDefine.ruleDic).flatMap((rule) => rule?.noticeInterests ?? [])) {
      if (!list.includes(name)) list.push(name)
    }
    return list
  }

  /** Number of red dots of the activity. With a `note`, it is only computed again if that notification can have changed it. */
  isShowActivityTip(id: number, note?: Notification | null): number {
    if (ActivityConfig.inst.getTypeData(id)?.IsOpen !== ACTIVITY_OPEN) return 0
    const rule = ActivityDefine.ruleDic[id]
    if (!rule) return warnOfMissingRule(`活动 ${id} 未定义活动提示规则`)
    const mayHaveChanged = !note || (this.isMatchNotiInterests(id, note) && (rule.needCheckRedDot?.(id, note) ?? true))
    return this.getRedDot(id, !mayHaveChanged)
  }

  /** With `useCache`, a cached 0 is used. Any other number is always computed again. */
  getRedDot(id: number, useCache = false): number {
    if (useCache && this.redDotCache[id] === 0) return 0
    const redDot = ActivityDefine.ruleDic[id]?.redDot
    this.redDotCache[id] = redDot ? redDot(id) || 0 : warnOfMissingRule(`活动 ${id} 未实现redDot规则`)
    return this.redDotCache[id]
  }

  canGetReward(id: number): number {
    return ActivityDefine.ruleDic[id]?.canGetReward?.(id) ?? warnOfMissingRule(`活动 ${id} 未实现canGetReward规则`)
  }

  /** Calls all rules, even after one has found a reward, because each stores what it compares with the next time. */
  checkNewReward(note: Notification): boolean {
    const rewarding = this.getAllActivityInCenter().filter(({ id }) => this.isMatchNotiInterests(id, note) && ActivityDefine.ruleDic[id]?.newReward?.(id, note))
    for (const { id, activityName } of rewarding) Log.d(TAG, `活动 ${id} ${activityName} 有新的可领取奖励。触发奖励MVC：`, note)
    return rewarding.length > 0
  }

  /** `notify`: shows a toast if it is. */
  isActivityExpired(id: number, notify = false): boolean {
    const isExpired = !!ActivityConfig.inst.getTypeData(id)?.isExpired
    if (isExpired && notify) Toasts.show(Tagged.of(CommStrConfig.inst.tipActivityExpiredCantReceiveBonus))
    return isExpired
  }

  // --- the centers

  /** In the order of the center's tabs. */
  getAllActivityInCenter(moduleType = ActivityModuleType.ACTIVITY_CENTER): ActivityTypeData[] {
    const { commBlockRule, commApproveRule } = ActivityCenterDisplayRule
    const listed = ActivityConfig.inst.dicList.filter((row) => {
      const info = this.getActivityData(row.activityID)
      return !commBlockRule(row, info, moduleType) && (commApproveRule(row, info) || row.isDisplay)
    })
    return listed.sort((a, b) => a.activityIndex - b.activityIndex || a.id - b.id)
  }

  get activityCenterIsOnTop(): boolean {
    const center = ModuleMgr.getOpenedModule(UIDefine.ActivityCenter)
    const moduleType = center?.startUpParams?.moduleType ?? ActivityModuleType.ACTIVITY_CENTER
    return moduleType === ActivityModuleType.ACTIVITY_CENTER && !!center?.relatedViews[0]?.isTop
  }

  // --- the tip about a new reward

  showNewRewardTip(): void {
    showOnTop({ type: TopTipType.NEW_REWARD }, MainNotes.ACTIVITY_HAS_NEW_REWARD)
    this.isNewRewardTipDelayed = false
  }

  /** Called when the lobby is on top again. */
  checkDelayedNewRewardTip(): void {
    if (!this.isNewRewardTipDelayed) return
    if (GlobalValue.userInfo.isGhostGuide() || GlobalValue.userInfo.isNewPlayer()) {
      Log.d(TAG, '新手引导未完成，领奖提示继续延迟')
      return
    }
    this.isNewRewardTipDelayed = false
    if (this.getAllActivityInCenter().some(({ id }) => this.canGetReward(id) > 0)) this.showNewRewardTip()
  }

  // --- the announcement

  get announcement(): Announcement | undefined {
    return this.announcementData
  }

  onAnnouncementUpdate(body: Announcement): void {
    this.announcementData = body
    this.sendNotification(MainNotes.ANNOUNCEMENT_DATA_UPDATE, body)
  }

  get isShowAnnouncementTip(): boolean {
    return !!CommConfig.inst.acShowAnnouncement && this.hasUnreadAnnouncement
  }

  /** Asks the server to mark the announcement as read. The change comes as a push. */
  readAnnouncement(): void {
    if (this.hasUnreadAnnouncement) PlayerHandler.instance.readVersion()
  }

  private get hasUnreadAnnouncement(): boolean {
    return !!this.announcementData && !this.announcementData.isRead
  }

  // --- single activities

  readonly getFirstChargeState = states.getFirstChargeState
  readonly getOnlineGiftState = states.getOnlineGiftState
  readonly getStartDate = states.getStartDate
  readonly getWeekEndGiftState = states.getWeekEndGiftState
  readonly getWeekEndGiftCount = states.getWeekEndGiftCount
  readonly getActivity18RecvCount = states.getActivity18RecvCount
  readonly getActivity23CanBuyCount = states.getActivity23CanBuyCount
  readonly getActivity25RecvCount = states.getActivity25RecvCount
  readonly getActivity30Time = states.getActivity30Time
  readonly getActivity30CanGetRewardInfo = states.getActivity30CanGetRewardInfo
  readonly getActivity34Emoney = states.getActivity34Emoney
}

/** Warns of a missing rule, whose result counts as 0. */
function warnOfMissingRule(warning: string): number {
  Log.w(TAG, warning)
  return 0
}

MVCMgr.enter('activityProxy', ActivityProxy)
