import { BundleDefine, FlowViewInMode, RoleType } from '#common/define/Enums'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { campOf, chooseItem } from '#modules/RoomModule/roomActions'
import { MemberCard } from '#modules/RoomModule/seats/MemberCard'
import type { Grade } from '#modules/RoomModule/seats/NamePlate'
import { gradeOf } from '#modules/RoomModule/seats/NamePlate'
import type { RoomItemIcon } from '#modules/RoomModule/seats/RoomItemIcon'
import { holdersOnSeat, SkinFigure } from '#modules/RoomModule/seats/SkinFigure'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const MU_YAN = '作为五行者参加5v1比赛时，可以获取队友发现的玄关位置'

/** The tall card, with the member's figure and what it carries. */
export class RoomItem extends MemberCard {
  protected readonly flowMode: FlowViewInMode = FlowViewInMode.match5v1
  private itemIcon!: RoomItemIcon
  private muYanLoader!: FuiLoader
  declare private figure: SkinFigure
  declare private backdrop: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.figure = new SkinFigure(holdersOnSeat(this))
    this.backdrop = new PictureSlot(this.findChild('roleBgBox'), TOP)
  }

  override setData(member: RoomMemberVo): void {
    super.setData(member)
    this.figure.show(member, this.flowMode)
    const skin = RoleSkinConfig.inst.getWorn(member.skinID, member.typeData)
    if (skin) this.backdrop.load(BundleDefine.SKIN_BG_IMG, skin.bgRes)
    this.setItemData(member.itemList?.[0])
    selectPage(this, 'muYanC', member.muYanDay > 0)
    this.muYanLoader.touchable = member.muYanDay > 0
  }

  /** Also for a ghost role, if a server leaves one on a human's seat. */
  protected override gradeOf(member: RoomMemberVo): Grade {
    return gradeOf(member, RoleType.HUMAN)
  }

  override setItemData(item?: { id?: number }): void {
    const member = this.roomMenberVo
    if (member) this.itemIcon.setData(isMe(member.userID), item?.id ?? 0, campOf(member))
  }

  override resetUi(): void {
    super.resetUi()
    this.figure.clear()
  }

  @Click('itemIcon')
  OnItemIconClick(): void {
    if (this.roomMenberVo) chooseItem(campOf(this.roomMenberVo))
  }

  @Click('muYanLoader')
  onClickMuYan(): void {
    const member = this.roomMenberVo
    if (member) Toasts.show(isMe(member.userID) ? `使用后，${MU_YAN}，有效期：${member.muYanDay}天。` : `${MU_YAN}。获取方式：购买季卡获得。`)
  }
}
