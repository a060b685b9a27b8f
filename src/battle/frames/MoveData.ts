/**
 * How heroes move, in three words:
 * - A leg is a straight way to a target. The server only moves heroes along legs, so the client requests one leg after the other.
 * - The echo is the server's push that begins a requested leg. Until it comes, the hero continues with the previous leg.
 * - The lead is the time by which the server is ahead of what the player sees when a request reaches it.
 *
 * A late frame, for example: a hero walks 7 units a frame and is at 70. Frame 11 is due and hasn't come, so the client predicts that he goes on:
 * 77 in frame 11, and 84 in frame 12. Then frame 11 comes. A trap has slowed him down, and the server has him at 74. The client puts its
 * prediction of frame 11 there and repeats the later step: 81 in frame 12. The hero is 3 units too far, and his display eases back by as much.
 */
import type { MovePathType } from '#common/define/Enums'
import type { Vec2 } from '#platform/util/geometry'

/** The server's latest record of a hero's movement: a move, a stop or a correction of his place. */
export interface MoveData {
  heroUid: number | string
  /** The id of the request to which this move is the echo. */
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
