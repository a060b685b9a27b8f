/*
 * Gives the base row the lines of the circle its message belongs to, read from the model at each
 * access.
 */
import { MVCMgr } from '#framework/MVCMgr'
import type { ChatMessage } from '#models/vo/chat'
import { WorldItemCom } from '#modules/Chating/rows/WorldItemCom'

/** A line of a circle. */
export class ChatingCircleItemCom extends WorldItemCom {
  protected override get lines(): readonly ChatMessage[] {
    return MVCMgr.chatingProxy.getCircleLines(this.message.circleID ?? '')
  }
}
