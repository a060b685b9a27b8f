import { ByteTool } from '#common/ByteTool'
import { ChannelFun } from '#common/ChannelFun'
import { DateUtil } from '#common/DateUtil'
import { DebugValue } from '#common/DebugValue'
import { BYTE_DEFINE, PRIVILEGE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ObjUtil } from '#common/ObjUtil'
import { PropertyMapping } from '#common/PropertyMapping'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { copyInto } from '#models/copyInto'
import { modelHooks } from '#models/modelHooks'
import { PersonalRedDots } from '#models/PersonalRedDots'
import { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { PassCheckInfo, PassTask } from '#models/vo/PassCheckInfo'
import { UserInfo } from '#models/vo/UserInfo'
import type { BoxInfo, OwnedFrameInfo, OwnedTitleInfo } from '#models/vo/userRecords'
import { BOX_PLACES } from '#models/vo/userRecords'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { BaseProxy } from '#platform/notify/BaseProxy'
import type { Tagged } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { mayCome, queueKept, queuePassCheckUp, whenFree } from '#session/rules/popups'
import { TitleConfig } from '#tables/readers/TitleConfig'

/** The server's record of the player, or a part of it: fields of `UserInfo` as they are sent. */
export interface UserRecord {
  modeData?: Record<string, object>
  [field: string]: unknown
}

/** Body of the notification for one changed field. */
export interface UserFieldChange<T = unknown> {
  oldData: T
  newData: T
}

/** Body of `PASS_CHECK_DATA` when the pass itself has changed. */
export interface PassCheckChange {
  /** 1: the week's sign-in reward was taken without the advanced pass. The screen then offers that pass. */
  openBuyUp: 0 | 1
  info: PassCheckInfo
  oldInfo: PassCheckInfo
}

/** In ascending order of importance, see `getSortedBoxInfo`. */
export enum BoxState {
  WAITING,
  UNLOCKING,
  READY,
}

const TITLE_COLOR = '#CFB836'
const PRODUCT = '萤谷小镇'
/** What follows a beginner's match. An invitation would lie over it. */
const ADVICE = [UIDefine.HumanAbilityUp, UIDefine.RoleAbilityUp]

/** The signed-in player. Notifications are sent after a change has been stored. */
export class UserProxy extends BaseProxy {
  static override readonly NAME = 'UserProxy'

  /** Set by the login. The same object as `GlobalValue.userInfo`. */
  userInfo!: UserInfo
  /** By `COMBATLOG_LABEL_TYPE`: the records that were fetched last, of this or another player. */
  combatLog: Record<number, unknown[]> = {}
  private aiCookie: TimerId = 0

  // --- the record

  /** Called after the login. The record no longer contains roles and items, which have their own models. */
  init(record: UserRecord): void {
    this.userInfo = new UserInfo()
    GlobalValue.userInfo = this.userInfo
    PropertyMapping.commMapping(this.userInfo, record, PropertyMapping.USER_INFO_MAP, false)
    this.initModeData(record.modeData)
    GlobalValue.isGameManager = this.userInfo.privilege >= PRIVILEGE.G_MANAGE
    this.sendNotification(MainNotes.USER_DATA_INITED, this.userInfo)
    this.updateLoginToken()
    this.debugUpdateDocTitle()
  }

  /** Converts the record of another player. */
  describe(record: UserRecord): UserInfo {
    const info = new UserInfo()
    PropertyMapping.commMapping(info, record, PropertyMapping.USER_INFO_MAP, false)
    return info
  }

  initModeData(modes: UserRecord['modeData']): void {
    this.userInfo.modeData = {}
    for (const [mode, record] of Object.entries(modes ?? {})) {
      this.userInfo.modeData[Number(mode)] = copyInto(new ModeDataInfo(), record)
    }
  }

  /** Sends a notification for each changed field, then one with the whole update, then one with all changes. */
  updateUserInfo(record: UserRecord): void {
    if (!this.userInfo) {
      console.warn('HeroProxy -> heroInfo没有初始化')
      return
    }
    const changes: Record<string, unknown> = {}
    for (const [field, newData] of Object.entries(record)) {
      if (field === 'modeData') this.initModeData(record.modeData)
      else if (this.updateField(field, newData)) changes[field] = newData
    }
    this.updateLoginToken()
    this.sendNotification(MainNotes.USER_DATA_UPDATE, { data: record })
    if (Object.keys(changes).length > 0) this.sendNotification(MainNotes.USER_DATA_CHANGED, { data: changes })
    modelHooks.refreshHints()
    this.debugUpdateDocTitle()
  }

  private updateField(field: string, newData: unknown): boolean {
    const oldData: unknown = Reflect.get(this.userInfo, field)
    if (isSame(oldData, newData)) return false
    PropertyMapping.updatePropMapping(this.userInfo, field, newData, PropertyMapping.USER_INFO_MAP)
    this.sendNotification(MainNotes.USER_DATA_BASE + field, { oldData, newData } satisfies UserFieldChange)
    this.updateAiInviteData(field, oldData, newData)
    this.updateAchieveData(field, oldData, newData)
    return true
  }

  private updateLoginToken(): void {
    if (this.userInfo.token && ChannelFun.connectorEntryParam) ChannelFun.connectorEntryParam.token = this.userInfo.token
  }

  updateCombatLog(label: number, results: unknown[]): void {
    this.combatLog[label] = results
    this.sendNotification(MainNotes.USER_RECORD_UPDATE, this.combatLog)
  }

  // --- computer players invite the new player after the second game

  newPlayerAiInvite(): void {
    if (!MatchHandler.instance.canInviteNewPlayer) return
    GlobalValue.firstInviteAI = true
    this.clearAiInvite()
    const wait = MatchHandler.instance.newPlayerInviteWait
    this.aiCookie = timers.once(() => {
      this.clearAiInvite()
      if (ADVICE.some((id) => ModuleMgr.moduleIsOpen(id))) this.newPlayerAiInvite()
      else MatchHandler.instance.triggerNewPlayerAIInvite()
    }, wait)
  }

  updateAiInviteData(field: string, _old: unknown, value: unknown): void {
    if (Number(value) !== 1) return
    if (field === 'recNewAIInvite') this.clearAiInvite()
    if (field === 'newAIInviteTimes') this.newPlayerAiInvite()
  }

  clearAiInvite(): void {
    timers.clear(this.aiCookie)
    this.aiCookie = 0
  }

  // --- season pass

  setPassCheckData(record: Partial<PassCheckInfo>): void {
    const info = this.userInfo.passCheck
    const oldInfo = ObjUtil.deepCopy(info)
    info.addExp = 0
    copyInto(info, record)
    this.passCheckExpAndLevel(info, oldInfo)
    const openBuyUp = !oldInfo.adv && Number(record.flag) === 1 ? 1 : 0
    this.sendNotification(MainNotes.PASS_CHECK_DATA, { openBuyUp, info, oldInfo } satisfies PassCheckChange)
  }

  /** Shows the gained experience, unless the player is in a battle or match. */
  passCheckExpAndLevel({ addExp, level }: PassCheckInfo, { level: oldLevel }: PassCheckInfo): void {
    if (!mayCome('levelUp') || !(addExp > 0)) return
    modelHooks.showPassCheckExpHint({ addExp: Number(addExp), level })
    if (level > oldLevel) queuePassCheckUp(() => ({ type: 0, oldLevel, level }))
  }

  /** A task of the week has made progress or was replaced by another one. */
  setWeekTask(record: { week?: number; taskID?: number; oldTaskID?: number; newTaskID?: number; data: PassTask } | null | undefined): void {
    const tasks = this.userInfo?.passCheck.weekTask[record?.week || 1]
    if (!record || !tasks) return
    if (!record.taskID) delete tasks[record.oldTaskID!]
    tasks[(record.taskID || record.newTaskID)!] = record.data
    this.sendNotification(MainNotes.PASS_CHECK_DATA)
  }

  setChallengeTask({ taskID, data }: { taskID: number; data: PassTask }): void {
    if (!this.userInfo) return
    this.userInfo.passCheck.challengeTask[taskID] = data
    this.sendNotification(MainNotes.PASS_CHECK_DATA)
  }

  // --- decorations and titles

  updateFrames({ id, updata }: { id: number; updata: OwnedFrameInfo }): void {
    if (!this.userInfo) return
    this.userInfo.frames[id] = updata
    this.sendNotification(MainNotes.USER_DATA_FRAMES)
    if (updata.new) this.showAvatarDot(MainNotes.USER_RECEIVE_DECOR_REDDOT)
  }

  frameTimeout({ list }: { list: number[] }): void {
    afterLogin(() => GameTextTipsMgr.getInstance().createFrameTimeoutAlert(list, (open) => queueKept(open, 'expiry')))
  }

  onTitleUpdate({ id, updata }: { id: number; updata: OwnedTitleInfo }): void {
    this.userInfo.titles ??= {}
    const { isReadMaterialTip } = this.userInfo.titles[id] ?? {}
    this.userInfo.titles[id] = Object.assign(updata, { id, isReadMaterialTip })
    this.sendNotification(MainNotes.USER_TITLE_UPDATE, updata)
  }

  onTitleExpired({ list }: { list?: number[] }): void {
    const { titles } = this.userInfo
    if (!titles) return
    // The notice comes after the battle.
    if (GlobalValue.isInBattle) Log.w('称号过期', '正在战斗中，不显示提示')
    for (const id of list ?? []) {
      delete titles[id]
      this.sendNotification(MainNotes.USER_TITLE_UPDATE, { id })
      whenFree(() => GameTextTipsMgr.getInstance().createExpiryAlert(expiryText(id)))
    }
  }

  // --- boxes

  getBoxState({ cd, time }: BoxInfo): BoxState {
    if (Number(cd) === 0) return BoxState.READY
    if (!time) return BoxState.WAITING
    return DateUtil.secondsLeft(time) <= 0 ? BoxState.READY : BoxState.UNLOCKING
  }

  /** Ready boxes first, then those that are being unlocked. Among equals the oldest first. */
  getSortedBoxInfo(): BoxInfo[] {
    const boxes = BOX_PLACES.flatMap((pos) => {
      const box = this.userInfo.boxList[pos]
      return box ? [Object.assign(box, { pos })] : []
    })
    return boxes.sort((a, b) => this.getBoxState(b) - this.getBoxState(a) || a.cTime - b.cTime)
  }

  // --- red dots of the player's avatar

  /** New gifts by their id. */
  get receiveRedDotObj(): Record<number, number> {
    const counts: Record<number, number> = {}
    for (const { giftID } of newGifts()) counts[giftID] = (counts[giftID] ?? 0) + 1
    return counts
  }

  checkIsNew(giftID: number): boolean {
    return newGifts().some((gift) => Number(gift.giftID) === Number(giftID))
  }

  /** Called when the player's flag text has changed. */
  updateGiftRedDot(): void {
    this.showAvatarDot(MainNotes.USER_RECEIVE_GIFT_REDDOT)
  }

  get giftRedDot(): boolean {
    return ByteTool.getBytesBit(PlayerHandler.instance.userAstring, BYTE_DEFINE.RECEIVE_GIFT) === 1
  }

  get decorateRedDot(): boolean {
    return PersonalRedDots.hasNewDecoration()
  }

  get AchieveRedDot(): boolean {
    return PersonalRedDots.hasNewAchievement()
  }

  updateAchieveData(field: string, before: unknown, after: unknown): void {
    if (field === 'achievement' && PersonalRedDots.hasRaisedAchievement(before as never, after as never)) {
      this.showAvatarDot(MainNotes.USER_RECEIVE_ACHIEVE_REDDOT)
    }
  }

  /** Shows the avatar's red dot again, even if the player has cleared it before. */
  private showAvatarDot(note: string): void {
    MVCMgr.inputCacheProxy.playerInfoComRed = 0
    this.sendNotification(note)
  }

  // --- for testers

  /** Shows the player's name in the page's title, so that testers can tell several pages apart. */
  debugUpdateDocTitle(): void {
    const { page } = app.ports
    if (!page || !app.isBrowser || !DebugValue.isDebug || !this.userInfo) return
    const host = CMD.instance.clientPomelo?.host
    page.title = `[ ${this.userInfo.uid} ] ${this.userInfo.userName}${host ? ` @${host}` : ''} - ${PRODUCT}`
  }
}

/** A number and its text are the same, and so are null and undefined. Objects always count as changed. */
function isSame(oldData: unknown, newData: unknown): boolean {
  if (oldData === newData) return true
  if (oldData == null || newData == null) return oldData == null && newData == null
  if (typeof oldData === 'object' || typeof newData === 'object' || typeof oldData === typeof newData) return false
  return Number(oldData) === Number(newData)
}

function newGifts(): { giftID: number }[] {
  return MVCMgr.giftProxy.getAllIReceiveGiftDataList().filter((gift) => gift.isNew)
}

/** What has run out is reported while the popups of the login are loading, and they would cover the notice. */
function afterLogin(notify: () => void): void {
  MVCMgr.delayProxy.whenIdle('STATE_LOGIN', notify)
}

function expiryText(title: number): Tagged {
  return tagged`称号${StringUtil.toUbbHEX(TitleConfig.inst.getTypeData(title)?.name ?? '', TITLE_COLOR)}已失效\n期待再次获得噢`
}

MVCMgr.enter('userProxy', UserProxy)
