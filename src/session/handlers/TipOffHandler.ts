import type { ComplainBeType, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseHandler } from '#net/BaseHandler'
import type { Reply } from '#net/reply'

export interface Report {
  /** The reported player. */
  beUserID: string
  /** The ticked reasons. */
  ids: readonly number[]
  /** What the reporter has written himself. */
  reason?: string
  beType?: ComplainBeType
  /** The reported text, when it was written, and the chat lines around it, joined with "</br>". */
  content?: string
  contentTime?: number
  context?: string
  /** Only in reports from a settlement. */
  roleType?: RoleType
  videoUrl?: string
}

/** Reports against players and contents. */
export class TipOffHandler extends BaseHandler {
  static readonly instance = new TipOffHandler()
  protected override prefix = 'WispwoldArea.tipOffHandler.'

  async cmdTipOff(report: Report): Promise<Reply> {
    const reply = await this.sendClientRequest('tipOff', report)
    if (reply.code) console.log(`举报失败后端错误码：${reply.errCode}`)
    MVCMgr.facade.sendNotification(MainNotes.TIP_OFF_RESULT, { userID: report.beUserID, success: !reply.code })
    return reply
  }
}
