import { DateUtil } from '#common/DateUtil'
import { Click } from '#framework/module/bindings'
import type { RecommendRecord } from '#models/vo/friends'
import { FriendItemBase } from '#modules/Friend/rows/FriendItemBase'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiTextField } from '#platform/ui/FuiTextField'

/** Somebody who has rescued the player. */
export class RecommendItem extends FriendItemBase<RecommendRecord> {
  private labReason!: FuiTextField
  private btnFollow!: FuiButton

  override setData(record: RecommendRecord): void {
    super.setData(record)
    this.labReason.text = `${DateUtil.millisecondsToDate(record.time * 1000, 'yyyy/M/d')}比赛中同为五行者, 救你${record.count}次`
    this.btnFollow.visible = !this.isFollowed
  }

  @Click('btnDel')
  onDelete(): void {
    this.wnd.delRecommend(this.record.userID)
  }
}
