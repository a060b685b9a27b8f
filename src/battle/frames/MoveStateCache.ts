import type { MoveData } from '#battle/frames/MoveData'
import { isWalk } from '#battle/frames/MoveData'
import type { Vec2 } from '#platform/util/geometry'

/** Each hero's latest movement record. */
export class MoveStateCache {
  /** In rising order of the heroes' uids, which are kept as text: the keys of their entities. */
  private readonly moves: MoveData[] = []

  get(heroUid: number | string): MoveData | undefined {
    const key = String(heroUid)
    return this.moves.find((move) => move.heroUid === key)
  }

  /** A correction that no frame has applied yet isn't replaced, but a stop still ends the walk. A stop keeps the hero's heading. */
  update(move: MoveData): void {
    const cached = this.get(move.heroUid)
    if (cached?.adjustFlag) {
      if (move.stopFlag) cached.stopFlag = true
      return
    }
    if (cached && move.stopFlag) move.rad = cached.rad
    this.put(move)
  }

  adjust(heroUid: number | string, { x, y }: Vec2): void {
    const { moveState, stopFlag, rad } = this.get(heroUid) ?? {}
    this.put({ heroUid, targetPos: { x, y }, adjustFlag: true, moveState, stopFlag, rad })
  }

  remove(heroUid: number | string): void {
    const cached = this.get(heroUid)
    if (cached) this.moves.splice(this.moves.indexOf(cached), 1)
  }

  /** Appends all records to a frame's list. Only moves are kept for later frames. */
  flush(into: MoveData[]): void {
    const moves = this.moves
    if (moves.length === 0) return
    let kept = 0
    for (const move of moves) {
      into.push(move)
      if (isWalk(move)) moves[kept++] = move
    }
    moves.length = kept
  }

  clear(): void {
    this.moves.length = 0
  }

  private put(move: MoveData): void {
    move.heroUid = String(move.heroUid)
    this.remove(move.heroUid)
    const next = this.moves.findIndex((other) => Number(other.heroUid) > Number(move.heroUid))
    this.moves.splice(next < 0 ? this.moves.length : next, 0, move)
  }
}
