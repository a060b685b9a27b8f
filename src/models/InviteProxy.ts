import { TopTipType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { isAI } from '#models/isAI'
import { showOnTop } from '#models/topLayer'
import type { InviteInfo, InviteRecord } from '#models/vo/friends'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'

/** Invitations into other players' rooms. Only the latest of each sender is stored. */
export class InviteProxy extends BaseProxy {
  static override readonly NAME = 'InviteProxy'

  private readonly m_dic = new Map<string, InviteInfo>()

  addInviteInfo(record: InviteRecord): void {
    const data = Object.assign(record, { recvTime: ServerTime.instance.getServerDateValue() })
    const info = { ...data, isNew: true }
    this.m_dic.set(info.sendId, info)
    if (isLoadingScreenOpen()) return
    // Invitations of computer players aren't shown in the room of another one.
    if (isAI(MVCMgr.roomProxy.ownerID) && isAI(info.sendId)) return
    showOnTop({ type: TopTipType.INVITE, data }, MainNotes.INVITE_ADD, info)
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
    if (this.m_dic.delete(sendId)) this.sendNotification(MainNotes.INVITE_REMOVE, sendId)
  }

  clearInviteMsg(): void {
    this.m_dic.clear()
    this.sendNotification(MainNotes.INVITE_REMOVE_ALL)
  }
}

MVCMgr.enter('inviteProxy', InviteProxy)
