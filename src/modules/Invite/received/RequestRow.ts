import type { DISPLAY_TYPE, enterTeamRoomType } from '#common/define/Enums'
import { GradeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { JoinRequest } from '#widgets/features/social/joinChecks'
import { joinRoom } from '#widgets/features/social/joinChecks'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import type { AvatarLook, Named } from '#widgets/features/social/players'
import { openCard, shortNameOf, showGrade } from '#widgets/features/social/players'
import { selectPage } from '#widgets/selectPage'

/** Results of `enterTeamRoom`: the room doesn't exist any more, or is full. */
const ROOM_UNAVAILABLE = [3, 4]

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
    this.user = request
    this.showHead(this.imgHead, request)
    showGrade(this.imgSection, GradeType.FiveEle, this.grade.humanStar, this.grade.displayType)
    this.labName.text = shortNameOf(request)
    this.labName.touchable = true
    this.labCamp.text = this.words
    selectPage(this, 'new', !!request.isNew)
    request.isNew = false
  }

  @Click('btnAccept')
  async onAccept(): Promise<void> {
    if (!this.mayJoin()) return
    const result = await joinRoom(this.user, this.senderID, this.entryType, this.btnAccept)
    if (result === 0) ModuleMgr.closeModule(UIDefine.Invite)
    else if (ROOM_UNAVAILABLE.includes(result)) this.onIgnore()
  }

  @Click('btnIgnore')
  onIgnore(): void {
    this.removeFromModel()
    if (!this.isDisposed) this.wnd.removeMsg(this)
  }

  @Click('labName')
  @Click('imgHead')
  onSender(): void {
    openCard({ userID: this.senderID })
  }
}
