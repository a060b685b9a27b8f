/*
 * Tells the base row who sent a private line and which lines belong with it: the record kept for
 * that sender, or an empty list without an entry.
 */
import { MVCMgr } from '#framework/MVCMgr'
import type { ChatMessage } from '#models/vo/chat'
import { WorldItemCom } from '#modules/Chating/rows/WorldItemCom'

/** A private line. */
export class ChatingMsgItemCom extends WorldItemCom {
  protected override get senderID(): string {
    return this.message.sendId ?? ''
  }

  protected override get lines(): readonly ChatMessage[] {
    return MVCMgr.chatingProxy.getUserDataByUserId(this.senderID)?.record ?? []
  }
}
