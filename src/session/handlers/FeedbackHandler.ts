/*
 * Sends a player's feedback to the server after comparing today's count with the limit from the
 * configuration table. A refusal made here takes the same path as one from the server, so the
 * caller gets a code either way.
 */
import { GlobalValue } from '#common/GlobalValue'
import { BaseHandler } from '#net/BaseHandler'
import { REFUSED } from '#net/reply'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'
import { FeedbackConfig } from '#tables/readers/FeedbackConfig'

export class FeedbackHandler extends BaseHandler {
  static readonly instance = new FeedbackHandler()
  protected override prefix = 'WispwoldArea.feedBackHandler.'

  /** `list`: the kinds of problems that were ticked. Beyond the daily limit nothing is sent, and the player is told so. */
  async commHandler(list: readonly (number | string)[], info: string, qq?: string | null, label = 0, combatID: number | string = 0): Promise<Code> {
    const { lmtDay = Number.POSITIVE_INFINITY }: { lmtDay?: number } = FeedbackConfig.getInstance().getTypeData('config')?.args ?? {}
    // A limit of 3 lets counts 0 to 2 through and refuses at 3. A missing count is taken as 0, and
    // a missing limit as infinity.
    if (lmtDay <= (GlobalValue.userInfo.feedBack?.dayCnt ?? 0)) return codeShowingRefusal(Promise.resolve({ code: REFUSED, errMsg: '今天的反馈次数已用完' }))
    return codeShowingRefusal(this.sendClientRequest('commHandler', { name: 'commit', args: { list, info, qq: qq || undefined, label, combatID } }))
  }
}
