/*
 * Holds what invitations and calls have in common: showing the sender, accepting and ignoring.
 * Subclasses supply the sender, the texts, the checks and the removal from their model. Accepting
 * goes through `mayJoin` and then `joinRoom`; a room that is gone or full ends the same way as
 * pressing "ignore". The owner must set `wnd` before the player can press anything, as removal is
 * reported to it.
 */
import type { DISPLAY_TYPE, enterTeamRoomType } from '#common/define/Enums'
import { GradeType, JOIN_ROOM_ERROR } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Named } from '#widgets/features/profile/playerName'
import { shortNameOf } from '#widgets/features/profile/playerName'
import type { JoinRequest } from '#widgets/features/social/joinChecks'
import { joinRoom } from '#widgets/features/social/joinChecks'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import type { AvatarLook } from '#widgets/features/social/players'
import { openCard, showGrade } from '#widgets/features/social/players'
import { selectPage } from '#widgets/selectPage'

/** A request of another player to join a room. */
export abstract class RequestRow<Request extends JoinRequest & AvatarLook & Named & { isNew?: boolean }> extends PlayerRow {
  declare user: Request
  declare wnd: { removeMsg(row: FuiObject): void }

  private imgHead!: FuiComponent
  private imgSection!: FuiComponent
  private labName!: FuiTextField
  private labCamp!: FuiTextField
  private btnAccept!: FuiButton

  protected abstract get senderID(): string
  protected abstract get entryType(): enterTeamRoomType
  protected abstract get words(): string
  protected abstract get grade(): { humanStar: number; displayType?: DISPLAY_TYPE }
  protected abstract mayJoin(): boolean
  abstract removeFromModel(): void

  /** Shows the request, which counts as new only the first time. */
  setData(request: Request): void {
    // Comes first, because the getters `grade` and `words` used below read `this.user`.
    this.user = request
    this.showHead(this.imgHead, request)
    showGrade(this.imgSection, GradeType.FiveEle, this.grade.humanStar, this.grade.displayType)
    this.labName.text = shortNameOf(request)
    this.labName.touchable = true
    this.labCamp.text = this.words
    selectPage(this, 'new', !!request.isNew)
    // Written into the request itself, which the model shares, so the mark is gone when the list
    // is next built from it.
    request.isNew = false
  }

  @Click('btnAccept')
  async onAccept(): Promise<void> {
    // The subclass has already told the player why, so nothing is shown here.
    if (!this.mayJoin()) return
    const result = await joinRoom(this.user, this.senderID, this.entryType, this.btnAccept)
    // Any other error keeps the row, so the player can try again.
    if (result === 0) ModuleMgr.closeModule(UIDefine.Invite)
    else if (result === JOIN_ROOM_ERROR.GONE || result === JOIN_ROOM_ERROR.FULL) this.onIgnore()
  }

  @Click('btnIgnore')
  onIgnore(): void {
    this.removeFromModel()
    // Joining takes time, and the list may have been rebuilt or closed meanwhile. The request
    // still leaves the model then, but a disposed row must not be removed twice.
    if (!this.isDisposed) this.wnd.removeMsg(this)
  }

  @Click('labName')
  @Click('imgHead')
  onSender(): void {
    openCard({ userID: this.senderID })
  }
}
