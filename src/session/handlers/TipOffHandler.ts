import type { ComplainBeType, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'

/** Reports against players and contents. */
export class TipOffHandler extends BaseHandler {
  static readonly instance = new TipOffHandler()
  protected override prefix = 'WispwoldArea.tipOffHandler.'

  /**
   * `ids`: the ticked reasons; `reason`: the reporter's own words; `context`: the chat lines around `content`, joined
   * with "</br>". `roleType` and `videoUrl` belong to reports from a settlement.
   */
  async cmdTipOff(
    beUserID: string,
    ids: readonly number[],
    content?: string,
    reason?: string,
    beType?: ComplainBeType,
    context?: string,
    contentTime?: number,
    roleType?: RoleType,
    videoUrl?: string,
  ): Promise<Reply> {
    const reply = await this.sendClientRequest('tipOff', { beUserID, ids, content, reason, beType, context, contentTime, roleType, videoUrl })
    if (reply.code) console.log(`举报失败后端错误码：${reply.errCode}`)
    MVCMgr.facade.sendNotification(MainNotes.TIP_OFF_RESULT, { userID: beUserID, success: !reply.code })
    return reply
  }
}
