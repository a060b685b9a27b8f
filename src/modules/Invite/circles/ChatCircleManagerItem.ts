/*
 * Draws a member of a circle and lets the member be removed from it. setData keeps the member
 * together with the circle, because onKick needs both later for its question and its request. The
 * request goes out only after the confirmation, and an accepted reply leads to a toast; the row
 * leaves the list itself alone.
 */
import { DateUtil } from '#common/DateUtil'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { SmallCircleInfo, SmallCircleMemberInfo } from '#models/vo/friends'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { tagged } from '#platform/ui/text/Tagged'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { nameInColor, shortNameOf, showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'

export interface ManagedMember {
  member: SmallCircleMemberInfo
  circle: SmallCircleInfo
}

export class ChatCircleManagerItem extends PlayerRow {
  private imgHead!: FuiComponent
  private txtName!: FuiTextField
  private lastTime!: FuiTextField
  private activeLabel!: FuiTextField
  private btnKick!: FuiButton

  declare private shown: ManagedMember

  setData(shown: ManagedMember): void {
    const { member, circle } = shown
    this.shown = shown
    this.showHead(this.imgHead, member)
    showName(this.txtName, member)
    // The logout time is in seconds and the formatter takes milliseconds. A missing time counts as
    // 0, the start of the Unix epoch.
    this.lastTime.text = DateUtil.millisecondsToDate((member.lastLogoutTime ?? 0) * 1000, 'yyyy/MM/dd')
    this.activeLabel.text = member.actValue ?? 0
    // The player and the leader can't be removed. The leader is recognised by object identity, so
    // the member has to be the very object that the circle holds; a copy with the same ID would
    // not match.
    this.btnKick.visible = !isMe(member.userID) && member !== circle.leaderUserInfo
  }

  @Click('btnKick')
  onKick(): void {
    // Taken out before asking, so the request and the toast still concern the member in the
    // question even if the row is given other data meanwhile.
    const { member, circle } = this.shown
    const kicked = (reply: Reply) => {
      if (isAccepted(reply)) Toasts.show(`已将${shortNameOf(member)}踢出你的小圈。`)
    }
    askSure(tagged`你确定要将${nameInColor(member)}踢出你的小圈吗？`, () =>
      ChatHandler.instance.kickSmallCircle(circle.circleID, member.userID, circle.leaderUserID, kicked),
    )
  }
}
