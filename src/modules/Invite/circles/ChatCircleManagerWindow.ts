/*
 * Shows the members of a circle or its log in one shared list. The two tap handlers set the page
 * in btnC and then call showPage, which reads it back and fills the list with the matching kind of
 * row. Members come from the circle kept by onStartUp, while the log is requested each time its
 * page is drawn.
 */
import { Click, Controller } from '#framework/module/bindings'
import type { SmallCircleInfo } from '#models/vo/friends'
import { ChatCircleManagerItem } from '#modules/Invite/circles/ChatCircleManagerItem'
import type { CircleChange } from '#modules/Invite/circles/ChatCircleMsgItem'
import { ChatCircleMsgItem } from '#modules/Invite/circles/ChatCircleMsgItem'
import { fillWith } from '#modules/Invite/circles/fillWith'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { SocialDialog } from '#widgets/features/social/SocialDialog'

/** Pages of "btnC". */
const [MEMBERS, LOG] = [0, 1]

/** A circle's members and its log, for its leader. */
export class ChatCircleManagerWindow extends SocialDialog {
  override _autoSize = false
  protected override frameOptions = { showClose: true }

  @Controller('btnC') private btnC!: FuiController
  private msgList!: FuiList

  declare private circle: SmallCircleInfo
  private readonly logRequest = new LatestRequest()

  protected override initComponents(): void {
    this.registerComponent('CircleManagerItem', ChatCircleManagerItem)
    this.registerComponent('CircleMsgItem', ChatCircleMsgItem)
  }

  override onStartUp({ circleInfo }: { circleInfo: SmallCircleInfo }): void {
    this.circle = circleInfo
    this.onMembers()
  }

  @Click('btnMember')
  onMembers(): void {
    this.btnC.selectedIndex = MEMBERS
    this.showPage()
    // How much everybody has said is only told on request.
    ChatHandler.instance.getSmallCircleDetail(this.circle.circleID)
  }

  @Click('btnAction')
  onLog(): void {
    this.btnC.selectedIndex = LOG
    this.showPage()
  }

  showPage(): void {
    const circle = this.circle
    // Begun for the members' page too, so that leaving the log makes a request still under way
    // outdated. Its late answer would otherwise replace the member rows.
    const isCurrent = this.logRequest.begin()
    if (this.btnC.selectedIndex === MEMBERS) {
      // Each row gets the circle as well, since removing a member needs the circle's ID and
      // leader.
      const members = circle.getUserList().map((member) => ({ member, circle }))
      fillWith(this.msgList, 'CircleManagerItem', members)
      return
    }
    // Emptied at once, so that no member rows remain while the log is being loaded.
    fillWith(this.msgList, 'CircleMsgItem', [])
    ChatHandler.instance.getSmallCircleChangeList(circle.circleID, ({ data }) => {
      // An answer is dropped if showPage ran again or the window is gone. An answer without data
      // shows an empty log.
      if (isCurrent() && !this.isDisposed) fillWith<CircleChange>(this.msgList, 'CircleMsgItem', data ?? [])
    })
  }

  $JOIN_SMALL_CIRCLE_DATA(): void {
    // Drawing the log page here would only empty it and request the log again.
    if (this.btnC.selectedIndex === MEMBERS) this.showPage()
  }

  /**
   * Redraws whichever page is open. The method is stored without a bound "this", so it has to be
   * called on the window.
   */
  $KICK_MEMBER_SMALL_CIRCLE = this.showPage
}
