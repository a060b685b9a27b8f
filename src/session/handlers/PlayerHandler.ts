import type { COMBATLOG_LABEL_TYPE, DISPLAY_TYPE, HIDE_TYPE } from '#common/define/Enums'
import { EvaluateId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import { CMD } from '#net/CMD'
import type { Reply, ReplyFn } from '#net/reply'
import { isAccepted, showMessage, showServerRefusal } from '#net/reply'
import type { Mediator } from '#platform/notify/Mediator'
import { playerPushes } from '#session/handlers/playerPushes'
import type { LikeListReply, UserDetailsReply, UserSearchReply } from '#session/handlers/playerReplies'
import { orderLikers, samples } from '#session/handlers/playerReplies'
import type { Callback, Code, CodeCallback } from '#session/handlers/replies'
import { codeShowingRefusal, passCode, passReply, replyShowingRefusal, withMessage, withoutMessage, withRefusal } from '#session/handlers/replies'
import { isPlaying, queueInLobby } from '#session/rules/popups'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** What a like contains of a finished battle. */
export interface LikedSettlement {
  battleMode: number
  /** By user id. `evaluate`: by `EvaluateId`, the count first. */
  userData: Record<string, { roleID: number; evaluate?: Record<number, number[] | undefined> } | undefined>
}

type Rid = string | number

/** Number of rewards that fit on the item-gain screen. */
const PAGE_SIZE = 9

function canSeeNoRewards(): boolean {
  return isPlaying() || GlobalValue.isInBattleLoading || !!GlobalValue.isReconnecting
}

/** Mail, profile, flags and roles of the player, and rewards that arrive. */
export class PlayerHandler extends BaseMyHandler {
  static readonly instance = new PlayerHandler()
  protected override prefix = 'WispwoldArea.playerHandler.'
  private _userAstring = ''

  /** Flags of the player, at the positions of `BYTE_DEFINE`. */
  get userAstring(): string {
    return this._userAstring
  }

  set userAstring(flags: string) {
    this._userAstring = flags ?? ''
    MVCMgr.friendProxy?.setNewRecommend()
    MVCMgr.userProxy.updateGiftRedDot()
  }

  protected override initBroadcast(): void {
    for (const [name, listener] of Object.entries(playerPushes(this))) this.m_pClientPomelo?.Broadcast(name, listener)
  }

  /** Public for the testers' tools, which send operations by name. */
  override sendClientRequest<R extends Reply = Reply>(operation: string, body?: object | null, callback?: ReplyFn<R>): void {
    super.sendClientRequest(operation, body, callback)
  }

  // --- mail

  openEmailUi(): void {
    this.sendClientRequest('openEmailUi', null, withRefusal())
  }

  closeEmailUi(): void {
    this.sendClientRequest('closeEmailUi', null, withRefusal())
  }

  getAllEmail(): void {
    this.sendClientRequest('getAllEmail', null, (reply) => {
      if (isAccepted(reply)) MVCMgr.mailProxy.onGetAll(reply.data?.allEmail ?? [])
    })
  }

  readEmail(rid: Rid, callback?: Callback): void {
    this.sendClientRequest('readEmail', { rid }, withMessage(callback))
  }

  /** Takes the mail's reward. */
  signEmail(rid: Rid, callback?: Callback): void {
    this.sendClientRequest('signEmail', { rid }, withoutMessage(callback))
  }

  deleteEmail(rid: Rid, callback?: Callback): void {
    this.sendClientRequest('deleteEmail', { rid }, withMessage(callback))
  }

  /** Deletes all mails without an untaken reward. */
  deleteBatchEmail(callback?: Callback): void {
    this.sendClientRequest('deleteBatchEmail', null, withMessage(callback))
  }

  // --- other players

  async getUserDetails(userID: string, allPlatform = false): Promise<UserDetailsReply> {
    const reply = await this.sendAndCheck<UserDetailsReply>('getUserDetails', { userID, allPlatform })
    showServerRefusal(reply)
    if (reply.userInfo) reply.userInfo.userID = userID
    return reply
  }

  /** Searches by name. */
  getUserDetailsEx(userName: string): Promise<UserSearchReply> {
    return replyShowingRefusal(this.sendAndCheck<UserSearchReply>('getUserDetailsEx', { userName }))
  }

  /** The statuses follow as a push. */
  getUserStatus(userStatusMaping: Record<string, number>): void {
    this.sendClientRequest('getUserStatus', { userStatusMaping }, (reply) => {
      if (!reply.code) Log.i('PlayerHandler', '获取用户状态成功')
    })
  }

  getUserCombatLog(userID: string, label: COMBATLOG_LABEL_TYPE): void {
    this.sendClientRequest('getUserCombatLog', { userID, label }, (reply) => {
      showMessage(reply)
      if (!reply.code) MVCMgr.userProxy.updateCombatLog(label, reply.results)
    })
  }

  /** `recordID`: the battle is one of the player's records, not the one that has just ended. */
  like(userID: string, settlement: LikedSettlement, recordID?: Rid | null, callback?: Callback): void {
    const own = settlement.userData[GlobalValue.userInfo.userID]
    const count = (id: EvaluateId) => own?.evaluate?.[id]?.[0] ?? 0
    const body = {
      userID,
      ...(recordID ? { id: recordID } : {}),
      mode: settlement.battleMode,
      roleID: own?.roleID,
      koCnt: count(EvaluateId.GHOST_KO_ENEMY),
      killCnt: count(EvaluateId.GHOST_KILL_ENEMY),
      openSafeCnt: count(EvaluateId.HUMAN_OPEN_HALLWAY),
      cureCnt: count(EvaluateId.HUMAN_SAVE_TEAMMATE),
    }
    this.sendClientRequest('like', body, (reply) => {
      withMessage(callback)(reply)
      MVCMgr.facade.sendNotification(MainNotes.LIKE_RESULT, { ...body, success: !reply.code })
    })
  }

  async getLikeList(): Promise<LikeListReply> {
    // The screen that shows the list resets the number, which may be done before the reply is here.
    const { newLikeNum } = GlobalValue.userInfo
    const reply = await this.sendAndCheck<LikeListReply>('getLikeUserInfos')
    if (reply.info) orderLikers(reply.info, newLikeNum)
    return reply
  }

  /** Compares a successful reply with the documented sample. */
  private async sendAndCheck<R extends Reply>(operation: keyof typeof samples, body?: object): Promise<R> {
    const reply = await this.request<R>(operation, body)
    if (!reply.code) ObjUtil.checkServerDataValid(operation, reply, samples[operation])
    return reply
  }

  // --- profile

  changeUserInfo(fields: object, callback?: Callback): void {
    this.sendClientRequest('changeUserInfo', fields, (reply) => {
      if (!reply.code) Log.i('PlayerHandler', '修改用户信息成功')
      passReply(callback, reply)
    })
  }

  /** Code 2: the name contains forbidden words, which are in `result`. */
  changeUserName(userName: string, itemRid?: string | null, callback?: Callback): void {
    this.sendClientRequest('changeUserInfo', itemRid ? { userName, itemRid } : { userName }, withoutMessage(callback))
  }

  cmdChangeAvatar(url: string, callback?: Callback): void {
    this.sendClientRequest('changeAvatar', { url }, withMessage(callback))
  }

  setDisplayType(displayType: DISPLAY_TYPE, callback?: CodeCallback): void {
    this.sendClientRequest('setDisplayType', { displayType }, passCode(callback))
  }

  /** `value` 1 hides that sign of being a VIP, 0 shows it. */
  nobleSet(type: HIDE_TYPE, value: number, callback?: CodeCallback): void {
    this.sendClientRequest('nobleSet', { type, value }, passCode(callback))
  }

  /** `type`: 1 fans, 2 follows, 3 likes. */
  resetNewLabel(callback?: Callback, type?: number): void {
    this.sendClientRequest('resetNewLabel', type ? { type } : null, withMessage(callback))
  }

  // --- marks for what was seen, and rewards for it

  finishResetDanAnimation(): void {
    this.sendClientRequest('finishResetDanAnimation', null, withMessage())
  }

  /** Marks the announcement as read. */
  readVersion(): void {
    this.sendClientRequest('readVersion', null, withMessage())
  }

  mobileBindingReward(callback?: CodeCallback): void {
    this.sendClientRequest('mobileBindingReward', null, passCode(callback))
  }

  rewardGuideHandle(id: number, callback?: CodeCallback): void {
    this.sendClientRequest('rewardGuideHandle', { oper: 'getBonus', args: { id } }, passCode(callback))
  }

  townWikiHandle(oper: 'setIndex' | 'getBonus' | 'getBonusFlag', args: { id?: number | string }, callback?: CodeCallback): void {
    this.sendClientRequest('townWikiHandle', { oper, args }, passCode(callback))
  }

  /** A flag of `FrontIndexDefine`, for good. */
  setFrontIndex(index: number, value: number, callback?: Callback): void {
    this.setFlag('setFrontIndex', index, value, callback)
  }

  /** A flag of `FrontIndexDefine`, for today. */
  setFrontDayIndex(index: number, value: number, callback?: Callback): void {
    this.setFlag('setFrontDayIndex', index, value, callback)
  }

  setRedIndex(index: number, value: number, callback?: Callback): void {
    this.setFlag('setRedIndex', index, value, callback)
  }

  /** The server counts from 1. */
  private setFlag(operation: string, index: number, value: number, callback?: Callback): void {
    this.sendClientRequest(operation, { index: index + 1, value }, withMessage(callback))
  }

  // --- roles; changes come as pushes

  setUseRole(roleID: number, skinID: number, callback?: CodeCallback): void {
    this.sendClientRequest('setUseRole', { roleID, skinID }, passCode(callback))
    const role = RoleConfig.inst.getTypeData(roleID)
    if (role) LocalStorageMgr.instance.setLastRoleType(role.type)
  }

  setUseSkinID(roleID: number, skinID: number, callback?: CodeCallback): void {
    this.sendClientRequest('setUseSkinID', { roleID, skinID }, passCode(callback))
  }

  roleStory(callback?: CodeCallback): void {
    this.sendToRoles('roleStory', {}, callback)
  }

  getRoleStoryAward(storyId: number, roleId: number, callback?: CodeCallback): void {
    this.sendToRoles('getRoleStoryAward', { storyId, roleId }, callback)
  }

  upRoleTalent(talentId: number, roleId: number, callback?: CodeCallback): void {
    this.sendToRoles('upRoleTalent', { talentId, roleId }, callback)
  }

  getRolePlotVotes(roleId: number, callback?: CodeCallback): void {
    this.sendToRoles('getRolePlotVotes', { roleId }, callback)
  }

  addRolePlotVote(roleId: number, storyId: number, option: number, callback?: CodeCallback): void {
    this.sendToRoles('addRolePlotVote', { roleId, storyId, option }, callback)
  }

  private sendToRoles(operation: string, body: object, callback?: CodeCallback): void {
    CMD.instance.sendClientRequest(`${this.area}roleHandler.${operation}`, body, passCode(callback))
  }

  // --- others

  /** Pays for a row of the multiple-pay table. */
  multiplePay(body: { id: number; moneyType: number; amount?: number; pos?: number; store?: number }): Promise<Code> {
    return codeShowingRefusal(this.request('multiplePay', body))
  }

  /** 1 returns to the battle that is still running, 2 gives it up. */
  selectReconnect(isReconnect: 1 | 2, callback?: ReplyFn): void {
    MVCMgr.facade.retrieveMediator<Mediator & RejoinSession>('GameLoginMediator')?.cmdSelectReconnect(isReconnect, callback)
  }

  // --- rewards

  onMsgBouns(bonus: Bonus | null | undefined): void {
    if (!bonus || bonus.isTip) return
    if (bonus.boxs?.length) MVCMgr.inputCacheProxy.boxDot = 0
    this.splitBonus(bonus)
  }

  /** Shows the rewards, in pages. Rewards that arrive during a battle, a match or a reconnect are never shown. */
  splitBonus(bonus: Bonus): void {
    Log.i('获得奖励', bonus)
    const list = RewardUtil.analysisBonusForItemGain(bonus, true)
    if (!list?.length) return
    if (canSeeNoRewards()) {
      Log.w('获得奖励', '正在战斗/匹配/重连中，不显示获奖界面')
      return
    }
    for (let start = 0; start < list.length; start += PAGE_SIZE) {
      const data = { itemList: list.slice(start, start + PAGE_SIZE) }
      // A match may begin while an earlier page is shown.
      queueInLobby((delayCookie) => ModuleMgr.openModule(UIDefine.ItemGain, true, { delayCookie, data }), undefined, canSeeNoRewards)
    }
  }
}

/** The session's mediator, which can't be imported here because it imports this file. */
interface RejoinSession {
  cmdSelectReconnect(isReconnect: 1 | 2, callback?: ReplyFn): void
}
