import { FlowViewInMode } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { isAI } from '#models/isAI'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { askForRobotLevel } from '#modules/RoomModule/custom/CustomRobotLevelCom'
import { ownsRoom } from '#modules/RoomModule/roomActions'
import { RoomItem } from '#modules/RoomModule/seats/RoomItem'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { selectPage } from '#widgets/selectPage'

/** Shows the owner a robot's level instead of its name; a tap on the level changes it. */
export class RoomCustomItem extends RoomItem {
  protected override readonly flowMode = FlowViewInMode.customRoom
  private nameLabel!: FuiButton

  override setData(member: RoomMemberVo): void {
    super.setData(member)
    selectPage(this, 'showTitleC', !!member.useTitle?.id)
    selectPage(this, 'gameStatusC', Math.max(0, member.gameStatus - 1))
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
    if (this.roomMenberVo) askForRobotLevel(event, this.roomMenberVo.pos, this.nameLabel)
  }
}
