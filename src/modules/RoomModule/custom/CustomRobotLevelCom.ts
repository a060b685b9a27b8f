import { RoomDefine } from '#modules/RoomModule/RoomDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'
import { MatchHandler } from '#session/handlers/MatchHandler'

export const GHOST_SEAT = 6
const LEVELS = [1, 2, 3, 4]
const GAP = 10

export interface RobotRequest {
  seatPos: number
  /** On the screen. The picker opens above it; for the ghost's seat, which can be at the upper edge, below it. */
  place: Vec2
}

/** The event is stopped, because a tap on the panel closes the picker. */
export function askForRobotLevel(event: FuiEvent, seatPos: number, owner: FuiObject, { x, y }: Vec2): void {
  event.stopPropagation()
  RoomDefine.bus.dispatchEvent(RoomDefine.CUSTOM_EVENT_ROBOT, { seatPos, place: owner.localToGlobal(x, y) } satisfies RobotRequest)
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
  toggle({ seatPos, place }: RobotRequest): void {
    this.visible = !this.visible || seatPos !== this.seatPos
    this.seatPos = seatPos
    const { x, y } = this.parent?.globalToLocal(place.x, place.y) ?? place
    this.setPosition(x - this.width / 2, seatPos === GHOST_SEAT ? y + GAP : y - this.height - GAP)
  }
}
