import type { MovePathType } from '#common/define/enums/battle'
import type { Vec2 } from '#platform/util/geometry'

/** What the server last said of one hero's movement: a move, a stop or a correction of its place. */
export interface MoveData {
  heroUid: number | string
  /** The id of the request that this move echoes. */
  id?: number
  /** Only a move has one. */
  beginPos?: Vec2
  /** The place where the move ends; for a stop or a correction, the hero's place. */
  targetPos: Vec2
  /** The heading, in radians. */
  rad?: number
  /** A factor on the hero's speed. */
  speedScale?: number
  /** A `MoveState`. */
  moveState?: number
  movePathType?: MovePathType
  cornerPos?: Vec2 | null
  adjustFlag?: boolean
  stopFlag?: boolean
  /** The hero's position already holds the steps since `beginPos`, so it must not be drawn back there. */
  isUnderWay?: boolean
}

/** Stops and corrections count for one frame; a move goes on until something replaces it. */
export function isWalk(move: MoveData): boolean {
  return !move.stopFlag && !move.adjustFlag
}

/** Takes a place that lies beyond the move's target back along the move's line, until it is level with the target. */
export function holdAtTarget({ targetPos, beginPos = targetPos }: MoveData, place: Vec2): void {
  const dx = targetPos.x - beginPos.x
  const dy = targetPos.y - beginPos.y
  const beyond = ((place.x - targetPos.x) * dx + (place.y - targetPos.y) * dy) / (dx * dx + dy * dy)
  if (!(beyond > 0)) return
  place.x -= beyond * dx
  place.y -= beyond * dy
}
