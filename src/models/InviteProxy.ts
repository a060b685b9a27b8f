import { TopTipType, USER_STATUS } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { isAI } from '#models/isAI'
import { showOnTop } from '#models/topLayer'
import type { InviteInfo, InviteRecord } from '#models/vo/friends'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { mayCome } from '#session/rules/popups'

const keyOf = ({ sendId, createTime }: InviteRecord) => `${sendId} ${createTime}`

/** Invitations into other players' rooms. Only the latest of each sender is stored. */
export class InviteProxy extends BaseProxy {
  static override readonly NAME = 'InviteProxy'

  private readonly m_dic = new Map<string, InviteInfo>()
  /** Those whose notice has to wait until the player is back from a match. */
  private readonly untold = new Set<InviteInfo>()
  /** Those that the player has declined, or that newer ones have replaced. The server repeats what may have been lost with the connection. */
  private readonly past = new Set<string>()

  addInviteInfo(record: InviteRecord): void {
    if (record.createTime && this.past.has(keyOf(record))) return
    const before = this.m_dic.get(record.sendId)
    if (before && before.createTime !== record.createTime) this.past.add(keyOf(before))
    const data = Object.assign(record, { recvTime: ServerTime.instance.getServerDateValue() })
    const info = { ...data, isNew: true }
    this.m_dic.set(info.sendId, info)
    // Invitations of computer players aren't shown in the room of another one.
    if (isAI(MVCMgr.roomProxy.ownerID) && isAI(info.sendId)) return
    const isLoading = isLoadingScreenOpen()
    if ((isLoading || !mayCome('invitation')) && !isAI(info.sendId)) this.untold.add(info)
    if (!isLoading) showOnTop({ type: TopTipType.INVITE, data }, MainNotes.INVITE_ADD, info)
  }

  /** The player has left a match, or closed a window. Of the invitations that came meanwhile, tells of the newest one whose sender is still in a room. */
  async tellOfMissed(): Promise<void> {
    if (this.untold.size === 0 || !mayCome('invitation')) return
    const missed = [...this.untold].reverse()
    this.untold.clear()
    for (const info of missed) {
      const mayHold = () => this.m_dic.get(info.sendId) === info && info.isNew && info.roomID !== MVCMgr.roomProxy.roomId
      if (!mayHold()) continue
      const { userInfo } = await PlayerHandler.instance.getUserDetails(info.sendId)
      if (userInfo?.status !== USER_STATUS.OnlineRoom || !mayHold()) continue
      if (!mayCome('invitation')) this.untold.add(info)
      else showOnTop({ type: TopTipType.INVITE, data: info }, MainNotes.INVITE_ADD, info)
      return
    }
  }

  getInvite(sendId: string): InviteInfo | undefined {
    return this.m_dic.get(sendId)
  }

  /** The newest first. */
  getInviteList(): InviteInfo[] {
    return [...this.m_dic.values()].sort((a, b) => b.recvTime - a.recvTime)
  }

  hasNewMsg(): boolean {
    return [...this.m_dic.values()].some((info) => info.isNew)
  }

  setAllReaded(): void {
    for (const info of this.m_dic.values()) info.isNew = false
  }

  removeInviteMsg(sendId: string): void {
    const info = this.m_dic.get(sendId)
    if (!info) return
    this.past.add(keyOf(info))
    this.m_dic.delete(sendId)
    this.sendNotification(MainNotes.INVITE_REMOVE, sendId)
  }

  clearInviteMsg(): void {
    this.m_dic.clear()
    this.sendNotification(MainNotes.INVITE_REMOVE_ALL)
  }
}

MVCMgr.enter('inviteProxy', InviteProxy)
