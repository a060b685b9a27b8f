import { FlowViewInMode, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { isAI } from '#models/isAI'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { askForRobotLevel, GHOST_SEAT } from '#modules/RoomModule/custom/CustomRobotLevelCom'
import { campOf, ownsRoom } from '#modules/RoomModule/roomActions'
import type { Grade } from '#modules/RoomModule/seats/NamePlate'
import { gradeOf } from '#modules/RoomModule/seats/NamePlate'
import { RoomItem } from '#modules/RoomModule/seats/RoomItem'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { selectPage } from '#widgets/selectPage'

/** On the card: where the picker of levels ends, or begins for the ghost. */
const [BELOW_FIGURE, BELOW_NAME] = [310, 95]

/** Shows the owner a robot's level instead of its name; a tap on the level changes it. */
export class RoomCustomItem extends RoomItem {
  protected override readonly flowMode = FlowViewInMode.customRoom
  private nameLabel!: FuiButton

  override setData(member: RoomMemberVo): void {
    super.setData(member)
    const scale = campOf(member) === RoleType.HUMAN ? 0.6 : 0.75
    this.plate.title.setScale(scale, scale)
    selectPage(this, 'showTitleC', !!member.useTitle?.id)
  }

  protected override gradeOf(member: RoomMemberVo): Grade {
    return member.pos === GHOST_SEAT ? gradeOf(member, campOf(member)) : super.gradeOf(member)
  }

  override stateChange(): void {
    super.stateChange()
    if (!this.roomMenberVo) return
    const { userID, userName, aiLevel } = this.roomMenberVo
    const showsLevel = ownsRoom() && isAI(userID) && aiLevel > 0
    const name = showsLevel ? `${GlobalValue.robotName[aiLevel]}机器人` : userName
    selectPage(this, 'isAI', showsLevel)
    this.plate.showName(name)
    this.plate.avatar.touchable = !showsLevel
    this.nameLabel.title = name
  }

  protected override kick(member: RoomMemberVo): void {
    if (isAI(member.userID)) MatchHandler.instance.TeamRoomkick(member.userID, 0)
    else super.kick(member)
  }

  @Click('nameLabel')
  onRobotName(event: FuiEvent): void {
    const { userID, pos: seatPos, aiLevel: selectLevel } = this.roomMenberVo ?? {}
    if (!isAI(userID) || !seatPos) return
    const { x, width: btnW, height: btnH } = this.nameLabel
    const { x: btnX, y: btnY } = seatPos === GHOST_SEAT ? this.localToGlobal(x + btnW / 2, BELOW_NAME) : this.localToGlobal(this.width / 2, BELOW_FIGURE)
    askForRobotLevel(event, { seatPos, btnX, btnY, btnW, btnH, selectLevel, nameFlag: true })
  }
}
