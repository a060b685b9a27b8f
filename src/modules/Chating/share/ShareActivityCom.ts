/*
 * Shows the count of a shared activity and, on a tap that passes the join checks of `ShareCard`,
 * opens that activity.
 */
import { ActivityId } from '#common/define/Enums'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { ChatMessage } from '#models/vo/chat'
import { ShareCard } from '#modules/Chating/share/ShareCard'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

export class ShareActivityCom extends ShareCard {
  private txtCount!: FuiTextField

  initData({ actData }: ChatMessage): void {
    // A message without activity data or without a count shows 0.
    this.txtCount.text = Number(actData?.cnt ?? 0)
  }

  protected override open(): void {
    const row = ActivityConfig.inst.getTypeData(ActivityId.NestingDolls, false)
    // The row is read at the tap, since the activity may have ended after the message was sent.
    if (!row || row.isExpired || !row.isDisplay) Toasts.show('活动已结束，请关注官方最新消息')
    else ActivityMgr.openActivity(ActivityId.NestingDolls)
  }
}
