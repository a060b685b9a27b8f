import { MVCMgr } from '#framework/MVCMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Reply, ReplyFn } from '#net/reply'
import type { Mediator } from '#platform/notify/Mediator'
import type { RejoinAnswer } from '#session/battle/battleRecords'
import { askPlayer } from '#session/handlers/player/ask'
import * as mail from '#session/handlers/player/mail'
import * as marks from '#session/handlers/player/marks'
import * as others from '#session/handlers/player/others'
import * as profile from '#session/handlers/player/profile'
import * as rewards from '#session/handlers/player/rewards'
import * as roles from '#session/handlers/player/roles'
import { playerPushes } from '#session/handlers/playerPushes'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'

/** The server's number for it, as a currency to pay with. */
const EMONEY = 2

/** All requests about the player and his roles, and the pushes that answer them. */
export class PlayerHandler extends BaseMyHandler {
  static readonly instance = new PlayerHandler()
  private _userAstring = ''

  readonly openEmailUi = mail.openEmailUi
  readonly closeEmailUi = mail.closeEmailUi
  readonly getAllEmail = mail.getAllEmail
  readonly readEmail = mail.readEmail
  readonly signEmail = mail.signEmail
  readonly deleteEmail = mail.deleteEmail
  readonly deleteBatchEmail = mail.deleteBatchEmail

  readonly getUserDetails = others.getUserDetails
  readonly getUserDetailsEx = others.getUserDetailsEx
  readonly getUserStatus = others.getUserStatus
  readonly getUserCombatLog = others.getUserCombatLog
  readonly like = others.like
  readonly getLikeList = others.getLikeList

  readonly changeUserInfo = profile.changeUserInfo
  readonly changeUserName = profile.changeUserName
  readonly cmdChangeAvatar = profile.cmdChangeAvatar
  readonly setDisplayType = profile.setDisplayType
  readonly nobleSet = profile.nobleSet

  readonly resetNewLabel = marks.resetNewLabel
  readonly finishResetDanAnimation = marks.finishResetDanAnimation
  readonly readVersion = marks.readVersion
  readonly setFrontIndex = marks.setFrontIndex
  readonly setFrontDayIndex = marks.setFrontDayIndex
  readonly setRedIndex = marks.setRedIndex
  readonly mobileBindingReward = marks.mobileBindingReward
  readonly rewardGuideHandle = marks.rewardGuideHandle
  readonly townWikiHandle = marks.townWikiHandle

  readonly setUseRole = roles.setUseRole
  readonly setUseSkinID = roles.setUseSkinID
  readonly roleStory = roles.roleStory
  readonly getRoleStoryAward = roles.getRoleStoryAward
  readonly upRoleTalent = roles.upRoleTalent
  readonly getRolePlotVotes = roles.getRolePlotVotes
  readonly addRolePlotVote = roles.addRolePlotVote

  readonly onMsgBouns = rewards.onMsgBouns
  readonly splitBonus = rewards.splitBonus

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
    askPlayer(operation, body, callback)
  }

  /** Pays for a row of the multiple-pay table, in emoney unless `moneyType` names another currency. */
  multiplePay(body: { id: number; moneyType?: number; amount?: number; pos?: number; store?: number }): Promise<Code> {
    return codeShowingRefusal(this.request('multiplePay', { moneyType: EMONEY, ...body }))
  }

  /** Whether the player returns to the battle that is still running. */
  selectReconnect(answer: RejoinAnswer, callback?: ReplyFn): void {
    MVCMgr.facade.retrieveMediator<Mediator & RejoinSession>('GameLoginMediator')?.cmdSelectReconnect(answer, callback)
  }
}

/** The session's mediator, which can't be imported here because it imports this file. */
interface RejoinSession {
  cmdSelectReconnect(answer: RejoinAnswer, callback?: ReplyFn): void
}
