/*
 * Shows one player's figure, name plate, role and item, and sends his start of the game. setData()
 * takes his entry from the room proxy and hands it to the same methods that serve single changes
 * of role or item. Subclasses choose the figure's mode and can replace the grade.
 */
import type { FlowViewInMode } from '#common/define/Enums'
import { BundleDefine, LogId, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { RoomPanel } from '#modules/RoomModule/panels/RoomPanel'
import { RoomDefine } from '#modules/RoomModule/RoomDefine'
import { openChangeRole } from '#modules/RoomModule/roomActions'
import type { Grade } from '#modules/RoomModule/seats/NamePlate'
import { gradeOf, NamePlate } from '#modules/RoomModule/seats/NamePlate'
import type { RoomItemIcon } from '#modules/RoomModule/seats/RoomItemIcon'
import { SkinFigure } from '#modules/RoomModule/seats/SkinFigure'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { TOP_LEFT } from '#widgets/pictures/showPicture'

/** The room of a player who plays alone: it has no ready button and no chat. */
export abstract class RoomSoloUI extends MyFuiComponent implements RoomPanel {
  protected abstract readonly flowMode: FlowViewInMode
  protected item!: RoomItemIcon
  private nameBox!: FuiComponent
  /** In the ghost's room. */
  private txtName?: FuiTextField
  private imgBox!: FuiComponent
  private dbBox!: FuiComponent
  private flowBox!: FuiComponent
  /**
   * `declare` creates no field, so building the object doesn't set these to undefined;
   * onConstruct() gives them their values.
   */
  declare private figure: SkinFigure
  declare private plate: NamePlate
  declare private roleName: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.figure = new SkinFigure({ still: this.imgBox, moving: this.dbBox, flow: this.flowBox })
    this.plate = new NamePlate(this)
    this.roleName = new PictureSlot(this.nameBox.getChild('box'), TOP_LEFT)
    FuiUtil.adaptScreenSafeArea(this)
  }

  setData(): void {
    const own = MVCMgr.roomProxy.myRoomMemberVo
    // Only the plate is cleared here; the figure and the role's name stay until resetUi() or a
    // later fill.
    if (!own) {
      this.plate.clear()
      return
    }
    this.plate.show(own, this.gradeOf(own))
    this.updateSelectRole(own)
    this.updateSelectItems(own.userID, own.itemList)
  }

  protected gradeOf(member: RoomMemberVo): Grade {
    // The ghost's grade is the default; a mode with other grades overrides this.
    return gradeOf(member, RoleType.GHOST)
  }

  /**
   * The single seat is the player's own, so the member that the window passes isn't needed and
   * everything is read again.
   */
  updateRoleData(): void {
    this.setData()
  }

  updateSelectRole(member: RoomMemberVo): void {
    this.figure.show(member, this.flowMode)
    if (this.txtName) this.txtName.text = member.typeData?.name
    // Without role data no new picture is loaded.
    if (member.typeData) this.roleName.load(BundleDefine.ROLE_NAME, member.typeData.nameRes)
  }

  updateSelectItems(_userID: string, itemList: RoomMemberVo['itemList']): void {
    // Only the first item is shown, and an empty or absent list gives the ID 0. The user's ID is
    // ignored, as there is no other seat.
    this.item.setData(true, itemList?.[0]?.id ?? 0, MVCMgr.roomProxy.camp)
  }

  resetUi(): void {
    this.figure.clear()
    this.plate.clear()
    this.roleName.clear()
  }

  @Click('startBtn')
  OnStartBtnClick(): void {
    CMD.instance.operlog(LogId.Log_2235)
    // Nobody else has to be ready, so this limit on repeated taps is the only condition.
    if (RoomDefine.acceptStartOrExit()) MatchHandler.instance.TeamRoomMatch()
  }

  @Click('btnChangeRole')
  changeRoleBtnClick(): void {
    CMD.instance.operlog(LogId.Log_2230)
    const { myRoomMemberVo: own, camp } = MVCMgr.roomProxy
    if (own) openChangeRole(own, camp)
  }

  override dispose(): void {
    // The pictures are cleared while their components still exist, so this comes before
    // super.dispose(). The check keeps a second dispose() from touching them again.
    if (!this.isDisposed) this.resetUi()
    super.dispose()
  }
}
