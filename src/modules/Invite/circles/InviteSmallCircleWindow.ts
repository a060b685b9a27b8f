/*
 * Switches one list between invitations to circles and the circles already joined. onInvitations
 * and onMyCircles set the page, request fresh data and at once draw what chatingProxy holds. The
 * notification handlers draw again through showRows, which relies on the page in btnC, so the page
 * has to be set before it is called.
 */
import { FRIENDINDEX } from '#common/define/Enums'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { fillWith } from '#modules/Invite/circles/fillWith'
import { InviteCircleItem } from '#modules/Invite/circles/InviteCircleItem'
import { InviteMyCircleItem } from '#modules/Invite/circles/InviteMyCircleItem'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { bindPrivacySwitch } from '#widgets/features/social/privacy'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { sortedBy } from '#widgets/features/social/sorting'
import { selectPage } from '#widgets/selectPage'

/** Pages of "btnC". */
const [INVITATIONS, MY_CIRCLES] = [0, 1]

/** Invitations to circles, and the circles that the player is in. */
export class InviteSmallCircleWindow extends SocialDialog {
  override _autoSize = false
  protected override frameOptions = { showClose: true }

  @Controller('btnC') private btnC!: FuiController
  private btnMyCircle!: FuiButton
  private btnShield!: FuiButton
  private txtTips!: FuiTextField
  private circleList!: FuiList

  /**
   * Assigned in initEvent and called in onStartUp, so initEvent has to run first.
   */
  declare private showShield: () => void

  protected override initComponents(): void {
    this.registerComponent('InviteCircleItem', InviteCircleItem)
    this.registerComponent('InviteMyCircleItem', InviteMyCircleItem)
  }

  protected override initEvent(): void {
    this.showShield = bindPrivacySwitch(this.btnShield, FRIENDINDEX.SMALLCIRCLEINVITE, 'forbids')
  }

  override onStartUp(): void {
    const { myJoinCircleInfoList, myReciveInviteList } = MVCMgr.chatingProxy
    this.showShield()
    // Opens on the circles only if there are some and no invitation is waiting. A player with
    // neither starts on the invitations.
    if (myJoinCircleInfoList.length > 0 && myReciveInviteList.length === 0) this.onMyCircles()
    else this.onInvitations()
  }

  @Click('btnRecive')
  onInvitations(): void {
    this.btnC.selectedIndex = INVITATIONS
    ChatHandler.instance.getSmallCircleInviteList()
    this.showRows()
  }

  @Click('btnMyCircle')
  onMyCircles(): void {
    this.btnC.selectedIndex = MY_CIRCLES
    void ChatHandler.instance.getSmallCircleList()
    this.showRows()
  }

  showRows(): void {
    const { myJoinCircleInfoList, myReciveInviteList: invitations } = MVCMgr.chatingProxy
    // The key is false for the player's own circles and true for the others, which separates the
    // two groups.
    const circles = sortedBy(myJoinCircleInfoList, ({ leaderUserID }) => !isMe(leaderUserID))
    const most = CommConfig.inst.jionSmallCircleMaxNum
    // With a limit of 5 and 2 circles the text offers 3 more. If there are more circles than the
    // limit allows, it says 0 rather than a negative number.
    this.txtTips.text = `每人可加入${most}个小圈，当前还能加入${Math.max(0, most - circles.length)}个`
    // Depends on the circles alone, so the button is hidden on either page once the player is in
    // none.
    this.btnMyCircle.visible = circles.length > 0
    if (this.btnC.selectedIndex === INVITATIONS) fillWith(this.circleList, 'InviteCircleItem', invitations)
    else fillWith(this.circleList, 'InviteMyCircleItem', circles)
    // Has to come after fillWith, which sets numItems to the number of records on the current
    // page.
    selectPage(this, 'empty', this.circleList.numItems === 0)
  }

  /**
   * All three redraw the open page without switching it or sending a request. A request from here
   * could loop, because its answer may lead back to these handlers. They hold the unbound method
   * and have to be called on the window.
   */
  $RECIVE_CIRCLE_INVITE_LIST = this.showRows
  $JOIN_SMALL_CIRCLE_DATA = this.showRows
  $LEAVE_SMALL_CIRCLE_DATA = this.showRows

  @Click('btnIgnore')
  onIgnoreAll(): void {
    // Only sends the request. The rows stay until a notification calls showRows.
    ChatHandler.instance.ignoreAllInviteSmallCircle()
  }
}
