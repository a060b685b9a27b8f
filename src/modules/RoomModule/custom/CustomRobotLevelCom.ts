import { RoomDefine } from '#modules/RoomModule/RoomDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { MatchHandler } from '#session/handlers/MatchHandler'

export const GHOST_SEAT = 6
const LEVELS = [1, 2, 3, 4]
const GAP = 10

/** The picker opens above the control that asks for it; for the ghost's seat, which can be at the upper edge, below it. */
export interface RobotRequest {
  seatPos: number
  /** On the screen. */
  btnX: number
  btnY: number
  btnW: number
  btnH: number
  /** Of the robot that has the seat. */
  selectLevel?: number
  /** The picker opens right at `btnX` and `btnY`, however large the control is. */
  nameFlag?: boolean
}

/** The event is stopped, because a tap on the panel closes the picker. */
export function askForRobotLevel(event: FuiEvent, request: RobotRequest): void {
  event.stopPropagation()
  RoomDefine.bus.dispatchEvent(RoomDefine.CUSTOM_EVENT_ROBOT, request)
}

/** The picker for the level of a robot. The same request adds a robot and changes the level of one that is already there. */
export class CustomRobotLevelCom extends FuiComponent {
  private seatPos = 0

  override onConstruct(): void {
    super.onConstruct()
    for (const level of LEVELS) {
      this.getChild(`btnDegree${level}`).onClick(() => {
        this.visible = false
        MatchHandler.instance.cmdAddAI(this.seatPos, level)
      })
    }
  }

  /** Closes if it is already open for this seat. */
  toggle({ seatPos, btnX, btnY, btnW, btnH, nameFlag }: RobotRequest): void {
    this.visible = !this.visible || seatPos !== this.seatPos
    this.seatPos = seatPos
    const { x, y } = this.parent?.globalToLocal(btnX, btnY) ?? { x: btnX, y: btnY }
    const [width, height] = nameFlag ? [0, 0] : [btnW, btnH]
    this.setPosition(x + (width - this.width) / 2, seatPos === GHOST_SEAT ? y + height + GAP : y - this.height - GAP)
  }
}
