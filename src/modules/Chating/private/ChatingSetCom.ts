/*
 * Runs the menu of actions on a chat partner: following, blocking, deleting the conversation and
 * inviting to a circle. PrivatePage calls initData when the menu opens, and again when its data
 * changes while the menu is visible, so the partner may change while a request is under way. For
 * this reason the asynchronous steps note the user ID at their start.
 */
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import type { PrivateChatEntry } from '#models/vo/chat'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { withRefusal } from '#session/handlers/replies'
import { askToCreate } from '#widgets/features/social/circles'
import { NOT_DONE } from '#widgets/features/social/players'
import { selectPage } from '#widgets/selectPage'

/** The menu for the partner of a conversation. Every tap closes it. */
export class ChatingSetCom extends MyFuiComponent {
  private userID = ''

  initData({ userDetails: { userID } }: PrivateChatEntry): void {
    this.userID = userID
    selectPage(this, 'follow', MVCMgr.friendProxy.isInFollow(userID))
    selectPage(this, 'black', MVCMgr.friendProxy.isBlack(userID))
  }

  @Click()
  hideMenu(): void {
    this.visible = false
  }

  @Click('followBtn')
  onFollow(): void {
    void this.run('follow', true, FriendHandler.instance.addFollow(this.userID))
  }

  @Click('unfollowBtn')
  onUnfollow(): void {
    void this.run('follow', false, FriendHandler.instance.delFollow(this.userID), NOT_DONE)
  }

  @Click('pushBlackBtn')
  onBlock(): void {
    void this.run('black', true, FriendHandler.instance.addBlack(this.userID))
  }

  @Click('removeBlackBtn')
  onUnblock(): void {
    void this.run('black', false, FriendHandler.instance.delBlack(this.userID), NOT_DONE)
  }

  /** Shows the new state if the server has accepted it. */
  private async run(controller: 'follow' | 'black', isOn: boolean, request: Promise<Reply | number>, otherwise?: string): Promise<void> {
    const { userID } = this
    if ((await isAccepted(request, otherwise)) && userID === this.userID && !this.isDisposed) selectPage(this, controller, isOn)
  }

  @Click('emptyBtn')
  onDelete(): void {
    MVCMgr.chatingProxy.delChatByUserId(this.userID)
  }

  @Click('btnInviteCircle')
  onInviteToCircle(): void {
    // The ID and the circle are held in constants, so the invitation still goes to this partner if
    // the menu shows another one when the question is answered.
    const userID = this.userID
    const circle = MVCMgr.chatingProxy.myCircleInfo
    if (!circle) {
      // Without a circle of his own the player is asked to create one, and no invitation follows
      // from this tap.
      askToCreate()
      return
    }
    const invite = () => ChatHandler.instance.inviteSmallCircle(circle.circleID, userID, withRefusal())
    const followAndInvite = async () => {
      // The invitation waits for the follow to be accepted. If that is refused, nothing is sent.
      if (await isAccepted(FriendHandler.instance.addFollow(userID))) invite()
    }
    if (MVCMgr.friendProxy.isInFollow(userID)) invite()
    else askSure('你未关注对方，无法发出邀请\n是否关注对方并自动邀请？', followAndInvite)
  }
}
