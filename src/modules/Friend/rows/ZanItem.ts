import { RoleType } from '#common/define/Enums'
import { likeText } from '#modules/Friend/friendLists'
import { FriendItemBase } from '#modules/Friend/rows/FriendItemBase'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Liker } from '#session/handlers/playerReplies'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** A like, with what the player who gave it did in that battle. */
export class ZanItem extends FriendItemBase<Liker> {
  private labCntName1!: FuiTextField
  private labCntName2!: FuiTextField
  private labCnt1!: FuiTextField
  private labCnt2!: FuiTextField
  private labStatus!: FuiTextField
  private btnFollow!: FuiButton

  override setData(like: Liker): void {
    super.setData(like)
    const isHuman = RoleConfig.inst.getTypeData(like.roleID, false)?.type === RoleType.HUMAN
    this.labCntName1.text = isHuman ? '开玄关' : '淘汰对手'
    this.labCnt1.text = isHuman ? like.openSafeCnt : like.killCnt
    this.labCntName2.text = isHuman ? '救队友' : '击倒对手'
    this.labCnt2.text = isHuman ? like.cureCnt : like.koCnt
    this.labStatus.text = likeText(like, this.nowSeconds)
    // Not disabled, or taps on it would reach the row.
    this.btnFollow.grayed = this.isFollowed
    this.btnFollow.title = this.isFollowed ? '已关注' : '关注'
  }
}
