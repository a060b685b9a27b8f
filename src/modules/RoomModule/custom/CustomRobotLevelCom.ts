import { RoomDefine } from '#modules/RoomModule/RoomDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { MatchHandler } from '#session/handlers/MatchHandler'

export const GHOST_SEAT = 6
const LEVELS = [1, 2, 3, 4]
const GAP = 10

export interface RobotRequest {
  seatPos: number
  /** The control that was tapped; the picker opens above it. */
  control: FuiObject
}

/** The event is stopped, because a tap on the panel closes the picker. */
export function askForRobotLevel(event: FuiEvent, seatPos: number, control: FuiObject): void {
  event.stopPropagation()
  RoomDefine.bus.dispatchEvent(RoomDefine.CUSTOM_EVENT_ROBOT, { seatPos, control } satisfies RobotRequest)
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

  /** Opens above the control, or closes if it is already open for this seat. */
  toggle({ seatPos, control }: RobotRequest): void {
    this.visible = !this.visible || seatPos !== this.seatPos
    this.seatPos = seatPos
    const top = control.localToGlobal(control.width / 2, 0)
    const { x, y } = this.parent?.globalToLocal(top.x, top.y) ?? top
    this.setPosition(x - this.width / 2, y - this.height - GAP)
  }
}
