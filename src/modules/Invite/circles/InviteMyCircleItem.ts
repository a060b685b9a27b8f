/*
 * Shows a circle that the player belongs to and offers a way out of it. setData keeps the circle,
 * because the tap on btnExit needs it later.
 */
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import type { SmallCircleInfo } from '#models/vo/friends'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { showName } from '#widgets/features/profile/playerName'
import { askToLeave } from '#widgets/features/social/circles'
import { PlayerRow } from '#widgets/features/social/PlayerRow'

/** A circle that the player is in. */
export class InviteMyCircleItem extends PlayerRow {
  private imgHead!: FuiComponent
  private labName!: FuiTextField
  private labCamp!: FuiTextField
  private txtState!: FuiTextField
  private btnExit!: FuiButton

  declare private circle: SmallCircleInfo

  setData(circle: SmallCircleInfo): void {
    const leader = circle.leaderUserInfo
    const isOwn = isMe(circle.leaderUserID)
    this.circle = circle
    this.showHead(this.imgHead, leader ?? {})
    // An empty circle name falls back to the leader's name as well, which "??" would not do.
    // Without leader data the name may stay undefined.
    showName(this.labName, { userName: circle.name || leader?.userName, noble: leader?.noble })
    this.labCamp.text = '的小圈'
    this.txtState.text = isOwn ? '已创建' : '已加入'
    // The player's own circle has no exit button; it is marked as created instead of joined.
    this.btnExit.visible = !isOwn
  }

  @Click('btnExit')
  onExit(): void {
    askToLeave(this.circle)
  }
}
