/*
 * Runs the menu of actions on one circle: managing, silencing, leaving and dissolving it.
 * CirclePage hands over the circle through setCircleSetData each time it opens the menu, and the
 * button handlers act on that stored circle. Hiding the menu keeps the circle, so a handler still
 * finds it if the menu has closed first.
 */
import { CircleTipType, InvitePageType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import type { SmallCircleInfo } from '#models/vo/friends'
import { announcesLines } from '#modules/Chating/circle/announcesLines'
import type { FuiButton } from '#platform/ui/FuiButton'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { withRefusal } from '#session/handlers/replies'
import { askToLeave } from '#widgets/features/social/circles'
import { selectPage } from '#widgets/selectPage'

/** The menu for the chosen circle. Every tap closes it. */
export class ChatCircleSetCom extends MyFuiComponent {
  private btnNoPrompt!: FuiButton

  declare private circle: SmallCircleInfo

  setCircleSetData(circle: SmallCircleInfo): void {
    this.circle = circle
    // Both controllers follow the same test, whether the player leads this circle.
    for (const controller of ['hideBtnC', 'leaderC']) selectPage(this, controller, isMe(circle.leaderUserID))
    // The button means silence, hence the negation. A player without member info in the circle
    // counts as not notified, so the button is then selected.
    this.btnNoPrompt.selected = !announcesLines(circle)
  }

  @Click()
  hideMenu(): void {
    this.visible = false
  }

  @Click('btnManeger')
  onManage(): void {
    ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.CircleManager, circleInfo: this.circle })
  }

  @Click('btnNoPrompt')
  onSilence(): void {
    // Mirrors setCircleSetData: selected sends noTip, unselected sends tip.
    ChatHandler.instance.tipFlag(this.circle.circleID, this.btnNoPrompt.selected ? CircleTipType.noTip : CircleTipType.tip, withRefusal())
  }

  @Click('btnExit')
  onLeave(): void {
    askToLeave(this.circle)
  }

  @Click('btnDismiss')
  onDissolve(): void {
    // The ID is taken before the question, because the menu may have been given another circle by
    // the time the player confirms.
    const { circleID } = this.circle
    askSure('你确定要解散自己的小圈吗？', () => ChatHandler.instance.dissolutionSmallCircle(circleID))
  }
}
