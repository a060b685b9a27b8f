import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { PrivateChatEntry } from '#models/vo/chat'
import { isAccepted } from '#net/reply'
import { askSure } from '#session/askSure'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { askToCreate } from '#widgets/features/social/circles'
import { followPlayer, NOT_DONE } from '#widgets/features/social/players'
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
    void followPlayer(this.userID)
  }

  @Click('unfollowBtn')
  async onUnfollow(): Promise<void> {
    if (await isAccepted(FriendHandler.instance.delFollow(this.userID), NOT_DONE)) Toasts.show('已成功取消关注')
  }

  @Click('pushBlackBtn')
  async onBlock(): Promise<void> {
    if (await isAccepted(FriendHandler.instance.addBlack(this.userID))) Toasts.show('已将对方加入黑名单')
  }

  @Click('removeBlackBtn')
  async onUnblock(): Promise<void> {
    if (await isAccepted(FriendHandler.instance.delBlack(this.userID), NOT_DONE)) Toasts.show('已将对方移出黑名单')
  }

  @Click('emptyBtn')
  onDelete(): void {
    MVCMgr.chatingProxy.delChatByUserId(this.userID)
  }

  @Click('btnInviteCircle')
  onInviteToCircle(): void {
    const userID = this.userID
    const circle = MVCMgr.chatingProxy.myCircleInfo
    if (!circle) {
      askToCreate()
      return
    }
    const invite = async () => {
      if (await isAccepted((answered) => ChatHandler.instance.inviteSmallCircle(circle.circleID, userID, answered))) Toasts.show('已经成功发出邀请')
    }
    const followAndInvite = async () => {
      if (await isAccepted(FriendHandler.instance.addFollow(userID))) await invite()
    }
    if (MVCMgr.friendProxy.isInFollow(userID)) void invite()
    else askSure('你未关注对方，无法发出邀请\n是否关注对方并自动邀请？', followAndInvite)
  }
}
