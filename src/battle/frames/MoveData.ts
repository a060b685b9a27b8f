import type { MovePathType } from '#common/define/Enums'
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
}

/** Stops and corrections count for one frame; a move goes on until something replaces it. */
export function isWalk(move: MoveData): boolean {
  return !move.stopFlag && !move.adjustFlag
}
