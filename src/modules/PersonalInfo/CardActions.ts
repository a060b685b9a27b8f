import { ChatingType, GameModeID, RoleType, USER_STATUS } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { CardUser, RedPacket } from '#modules/PersonalInfo/card'
import { isAccepted } from '#net/reply'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RedPaperHandler } from '#session/handlers/RedPaperHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { creditObstacle } from '#widgets/features/social/credit'
import { followPlayer, hasOpenedMode, inviteToMyRoom } from '#widgets/features/social/players'

/** The buttons of another player's card that send requests. */
export class CardActions {
  /** The player will be invited when the room that is being created is ready. */
  private isInvitePending = false
  /** Each button waits only for its own request. */
  private readonly guards = {
    follow: new RequestGuard(),
    unfollow: new RequestGuard(),
    chat: new RequestGuard(),
    invite: new RequestGuard(),
    grab: new RequestGuard(),
  }

  constructor(
    private readonly user: CardUser,
    private readonly isCardOpen: () => boolean,
  ) {}

  follow(): void {
    void this.guards.follow.run(() => followPlayer(this.user.userID))
  }

  unfollow(): void {
    void this.guards.unfollow.run(async () => {
      if (await isAccepted(FriendHandler.instance.delFollow(this.user.userID))) Toasts.show('已取消关注对方')
    })
  }

  chat(): void {
    void this.guards.chat.run(async () => {
      const { userInfo: me } = await PlayerHandler.instance.getUserDetails(GlobalValue.userInfo.userID)
      if (!me || !this.isCardOpen()) return
      if (me.status === USER_STATUS.OnlineBattle || GlobalValue.isAudience) Toasts.show('比赛进行中，无法发送私聊消息')
      else ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.PrivateChannel, userID: this.user.userID })
    })
  }

  invite(): void {
    const creditReason = creditObstacle(this.user)
    if (creditReason) Toasts.show(creditReason)
    else if (MVCMgr.roomProxy.roomId) void this.guards.invite.run(() => this.sendInvitation())
    else if (!this.guards.invite.isBusy) this.createRoom()
  }

  /** Sends the invitation that was waiting for this room. Returns whether there was one. */
  async onRoomOpened(): Promise<boolean> {
    if (!this.isInvitePending) return false
    this.isInvitePending = false
    return this.sendInvitation()
  }

  grab({ paperID }: RedPacket): void {
    void this.guards.grab.run(() => RedPaperHandler.instance.grabRedPaper(paperID))
  }

  /** A free room, if the other player can't enter a ranked one yet. */
  private createRoom(): void {
    const ranked = ModeConfig.inst.getTypeData(GameModeID.match5v1, false)
    const mode = !ranked || hasOpenedMode(this.user, ranked) ? GameModeID.match5v1 : GameModeID.free
    this.isInvitePending = CreateRoomRule.inst.openRoom(RoleType.HUMAN, mode, -1, -1, null, (reply) => {
      // Of two quick taps the second is refused, because the first has created the room.
      if (!MVCMgr.roomProxy.roomId && !isAccepted(reply)) this.isInvitePending = false
    })
  }

  private async sendInvitation(): Promise<boolean> {
    if (!(await isAccepted(inviteToMyRoom(this.user.userID)))) return false
    Toasts.show('已经成功发出邀请')
    return true
  }
}
