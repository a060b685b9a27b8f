import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Debounce } from '#framework/ui/Debounce'
import { askForRobotLevel, GHOST_SEAT } from '#modules/RoomModule/custom/CustomRobotLevelCom'
import { TAP_PAUSE_MS } from '#modules/RoomModule/RoomDefine'
import { ownsRoom } from '#modules/RoomModule/roomActions'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export class RoomCustomItemEmpty extends MyFuiComponent {
  private btnRobot!: FuiButton
  private seatPos = 0
  private readonly seatTaps = new Debounce(TAP_PAUSE_MS)

  setData(seatPos: number): void {
    this.seatPos = seatPos
    selectPageIfThere(this, 'camp', seatPos === GHOST_SEAT)
    this.seatTaps.reset()
    this.setOwner(ownsRoom())
  }

  setOwner(isOwner: boolean): void {
    selectPage(this, 'owner', isOwner)
  }

  @Click('btnRobot')
  onRobot(event: FuiEvent): void {
    const { btnRobot, seatPos } = this
    // The corners, because a button that is pressed may be smaller.
    const { x: btnX, y: btnY } = btnRobot.localToGlobal()
    const { x: right, y: bottom } = btnRobot.localToGlobal(btnRobot.width, btnRobot.height)
    askForRobotLevel(event, { seatPos, btnX, btnY, btnW: right - btnX, btnH: bottom - btnY })
  }

  @Click('btnBattle')
  onTakeSeat(): void {
    if (!this.seatTaps.accepts()) return
    if (MVCMgr.roomProxy.getAudienceByuserID(GlobalValue.userInfo.userID)) MatchHandler.instance.audienceEnterGameSeat(this.seatPos)
    else MatchHandler.instance.roomEntereSeatsByPos(this.seatPos)
  }
}
