/*
 * Shows who comments on a room and who is in its audience, and lets the owner remove people.
 * `onStartUp` takes both from the room proxy once; after that the window only reacts to
 * departures, which empty the commentator's place or shorten the kept audience. The rows show the
 * remove button according to the owner at filling time and check again at the tap.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isSameUser } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { PersonRow } from '#modules/Commentator/PersonRow'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { selectPage } from '#widgets/selectPage'

/**
 * Limits the rows drawn, not the audience that is kept.
 */
const MAX_ROWS = 4

const isOwner = (userID: string) => isSameUser(MVCMgr.roomProxy.ownerID, userID)

class CommentatorShowItem extends PersonRow {
  roomMemberVo: RoomMemberVo | undefined = undefined
  private btnRemove!: FuiButton

  setData(member: RoomMemberVo | undefined): void {
    this.roomMemberVo = member
    // Despite the controller's name, it gets true when the place is taken.
    selectPage(this, 'isEmptyC', !!member)
    // Shown only to the owner, and not on the owner's own row.
    this.btnRemove.visible = !!member && isOwner(GlobalValue.userInfo.userID) && !isOwner(member.userID)
    if (member) this.showPerson(member)
  }

  /** Checked again, because the room may have another owner by now. */
  @Click('btnRemove')
  onRemove(): void {
    if (isOwner(GlobalValue.userInfo.userID)) MVCMgr.facade.sendNotification(MainNotes.ROOM_OWNER_KICK_USER, { roomMemberVo: this.roomMemberVo })
    else Toasts.show('你不是房主')
  }
}

/** The commentator and the audience of a room. Those who come meanwhile appear when it is opened again. */
export class CommentatorShowWindow extends SocialDialog {
  private commentatorItem!: CommentatorShowItem
  private audienceList!: FuiList
  @Controller('showC', 'uiCom') private showC!: FuiController
  private txtEmpty?: FuiTextField
  private audience: RoomMemberVo[] = []

  protected override initComponents(): void {
    this.registerComponent('ShowItem', CommentatorShowItem)
  }

  override onStartUp(): void {
    const { commentator, allAudienceDic } = MVCMgr.roomProxy
    this.showC.selectedIndex = GlobalDefine.openCommentator
    this.commentatorItem.setData(commentator)
    // Copies the values into an array, so later changes to the room's map don't alter this list.
    this.list([...allAudienceDic.values()])
  }

  private list(audience: RoomMemberVo[]): void {
    // Keeps everybody, including those beyond the drawn rows. With six in the audience, four are
    // shown; when the first leaves, the fifth moves up into view.
    this.audience = audience
    if (this.txtEmpty) this.txtEmpty.visible = audience.length === 0
    // Old rows go back to the pool first; otherwise the new ones would be added below them.
    this.audienceList.returnAllToPool()
    for (const member of audience.slice(0, MAX_ROWS)) (this.audienceList.addFromPool() as CommentatorShowItem).setData(member)
  }

  private onLeft(member?: RoomMemberVo): void {
    // The commentator is compared first. If there is none, a departing member's ID can't match
    // undefined, and the audience is filtered instead.
    if (this.commentatorItem.roomMemberVo?.userID === member?.userID) this.commentatorItem.setData(undefined)
    else this.list(this.audience.filter(({ userID }) => userID !== member?.userID))
  }

  /**
   * All four notifications share one handler. These are unbound references, so they depend on
   * being called with the window as `this`.
   */
  $ROOM_USER_LEAVE_ROOM = this.onLeft
  $ROOM_LEAVE_GAME_SEATS = this.onLeft
  $LEAVE_AUDIENCE_SEATS = this.onLeft
  $LEAVE_COMMENTATOR_SEATS = this.onLeft

  @Click('btnClose')
  onClose(): void {
    ModuleMgr.closeModule(UIDefine.Commentator)
  }
}
