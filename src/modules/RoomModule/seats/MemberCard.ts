import { BundleDefine, ONLINE_STATUS, RoomState } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { campOf, ownsRoom } from '#modules/RoomModule/roomActions'
import type { Grade } from '#modules/RoomModule/seats/NamePlate'
import { gradeOf, NamePlate } from '#modules/RoomModule/seats/NamePlate'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { TOP } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Pages of "offLineC". */
enum ConnectionPage {
  On,
  OwnerOff,
  MemberOff,
}

/** An occupied seat: who sits there, in which role, and whether ready. */
export class MemberCard extends MyFuiComponent {
  roomMenberVo: RoomMemberVo | undefined = undefined
  declare protected plate: NamePlate
  private namePos!: FuiComponent
  declare private roleName: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.plate = new NamePlate(this)
    this.roleName = new PictureSlot(this.namePos, TOP)
  }

  setData(member: RoomMemberVo): void {
    this.roomMenberVo = member
    this.plate.show(member, this.gradeOf(member))
    if (member.typeData) this.roleName.load(BundleDefine.ROLE_NAME, member.typeData.nameRes)
    selectPage(this, 'isMe', isMe(member.userID))
    selectPageIfThere(this, 'gameStatusC', Math.max(0, member.gameStatus - 1))
    this.stateChange()
  }

  protected gradeOf(member: RoomMemberVo): Grade {
    return gradeOf(member, campOf(member))
  }

  /** Owner, readiness and connection, as the room has them now. */
  stateChange(): void {
    if (!this.roomMenberVo) return
    const { userID, status, lineStatus } = this.roomMenberVo
    const isOwner = ownsRoom(userID)
    const offLine = isOwner ? ConnectionPage.OwnerOff : ConnectionPage.MemberOff
    selectPage(this, 'owner', isOwner)
    selectPage(this, 'prepare', !isOwner && status === RoomState.ready)
    selectPage(this, 'offLineC', lineStatus === ONLINE_STATUS.OFF ? offLine : ConnectionPage.On)
    selectPage(this, 'close', ownsRoom() && !isMe(userID))
  }

  /** Only used by cards that have a slot for an item. */
  setItemData(_item?: { id?: number }): void {}

  resetUi(): void {
    this.roomMenberVo = undefined
    this.plate.clear()
    this.roleName.clear()
  }

  @Click('userBox')
  onPersonalInfo(): void {
    const userID = this.roomMenberVo?.userID
    if (userID && !isMe(userID)) ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID })
  }

  @Click('closeBtn')
  onCloseClick(): void {
    if (this.roomMenberVo) this.kick(this.roomMenberVo)
  }

  protected kick(roomMemberVo: RoomMemberVo): void {
    MVCMgr.facade.sendNotification(MainNotes.ROOM_OWNER_KICK_USER, { roomMemberVo })
  }

  override dispose(): void {
    if (!this.isDisposed) this.resetUi()
    super.dispose()
  }
}
