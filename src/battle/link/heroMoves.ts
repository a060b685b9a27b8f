/** Applies movement records to a hero's components. `MoveSystem` then spreads the offsets that are written here over the frame. */
import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { MoveState } from '#battle/define/BattleEnums'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { advance, angleOfHeading, directionOf, frameStep, inHundredths } from '#battle/frames/displacement'
import type { MoveData } from '#battle/frames/MoveData'
import { MovePathType } from '#common/define/Enums'
import type { Vec2 } from '#platform/util/geometry'

/** The display eases a correction out over as many drawn frames as it has times this many units. */
const UNITS_PER_EASING_FRAME = 5

/** Smaller differences from the server's place, in units on either axis, aren't corrected. */
const DRIFT_TOLERANCE = 1

const step: Vec2 = { x: 0, y: 0 }

/** Puts the hero on a place, with nothing left to walk or to correct. */
export function snapTo({ positionComp, roleMoveComp }: RoleEntity, { x, y }: Vec2): void {
  positionComp.x = x
  positionComp.y = y
  roleMoveComp.resetSyncFrameOffsetData()
  roleMoveComp.resetSyncOffsetData()
  roleMoveComp.targetPos = { x, y }
}

/** Applies a stop or a correction of the server. */
export function applyServerStop(role: RoleEntity, move: MoveData): void {
  const mover = role.roleMoveComp
  turn(role, move)
  snapTo(role, move.targetPos)
  if (move.adjustFlag) {
    if (move.moveState) mover.moveState = move.moveState
    mover.afterAdjust = true
  }
  if (move.stopFlag) {
    halt(mover)
    mover.moveState = MoveState.Stop
  }
}

/** Ends the walk where the hero is now. */
export function stopHere({ roleMoveComp: mover }: RoleEntity): void {
  mover.resetSyncFrameOffsetData()
  halt(mover)
  mover.moveState = MoveState.Stop
}

/** Lets the hero continue a move from his present place. Without this call, `walk` first moves him to the beginning of a move that is new to him. */
export function continueFromHere({ roleMoveComp }: RoleEntity, move: MoveData): void {
  roleMoveComp.syncBeginPos = move.beginPos
}

/** Sets this frame's step of a move, and writes into `end` where the frame will leave the hero. */
export function walk(role: RoleEntity, move: MoveData, end: Vec2): Vec2 {
  const mover = role.roleMoveComp
  const { targetPos, beginPos = targetPos } = move
  mover.resetSyncFrameOffsetData()
  mover.correctedPlace(end)
  if (mover.syncBeginPos?.x !== beginPos.x || mover.syncBeginPos.y !== beginPos.y) {
    mover.syncBeginPos = beginPos
    mover.syncOffsetDataCache.x += beginPos.x - end.x
    mover.syncOffsetDataCache.y += beginPos.y - end.y
    mover.correctedPlace(end)
  }
  turn(role, move)
  follow(mover, move)

  const dx = targetPos.x - beginPos.x
  const dy = targetPos.y - beginPos.y
  if (dx === 0 && dy === 0) {
    halt(mover)
    return end
  }
  const direction = directionOf(dx, dy)
  mover.lastMoveDir = move.movePathType === MovePathType.CORNER_PATH ? direction : null
  frameStep(direction, mover.currSpeed * (move.speedScale ?? 1), step)
  mover.frameOffsetData.x = inHundredths(step.x)
  mover.frameOffsetData.y = inHundredths(step.y)

  const { x, y } = end
  if (advance(end, step.x, step.y, targetPos)) {
    // The last step ends exactly on the target. A correction that is still waiting would move the hero past it.
    role.positionComp.moveTo(x, y)
    mover.resetSyncOffsetData()
  } else {
    end.x = Math.floor(end.x)
    end.y = Math.floor(end.y)
  }
  return end
}

/** Corrects the place of a walking hero by the error of a prediction. His display follows slowly. */
export function easeError({ positionComp, roleMoveComp }: RoleEntity, error: Vec2): void {
  const waiting = roleMoveComp.syncOffsetDataCache
  waiting.x += error.x
  waiting.y += error.y
  positionComp.compareSimTweenNum = Math.ceil(Math.max(Math.abs(waiting.x), Math.abs(waiting.y)) / UNITS_PER_EASING_FRAME)
}

/** Corrects a hero whose place after this frame, `end`, differs from the server's. Otherwise small differences would add up. */
export function correctDrift(role: RoleEntity, end: Vec2, serverPos: Vec2 | undefined): void {
  if (!serverPos) return
  // The end is rounded down, so it lies half a unit short on average.
  step.x = serverPos.x - end.x - 0.5
  step.y = serverPos.y - end.y - 0.5
  if (Math.max(Math.abs(step.x), Math.abs(step.y)) > DRIFT_TOLERANCE) easeError(role, step)
}

function follow(mover: RoleMoveComp, move: MoveData): void {
  if (move.moveState) mover.moveState = mover.gait
  mover.targetPos = move.targetPos
  mover.moveDataID = move.id
  mover.cornerPos = move.cornerPos
  mover.myMoveState = move.movePathType
}

function turn({ displayComp }: RoleEntity, { rad }: MoveData): void {
  if (rad !== undefined) displayComp.lerpAngle = angleOfHeading(rad)
}

function halt(mover: RoleMoveComp): void {
  mover.clientSpeedX = 0
  mover.clientSpeedY = 0
}
