import type { FramePush } from '#battle/define/pushes'
import type { MoveData } from '#battle/frames/MoveData'
import type { Vec2 } from '#platform/util/geometry'

const NO_POSITIONS = [] as const

/** A push that is applied together with its frame. */
export interface BattleDataEntry<Body = unknown> {
  route: string
  data: Body
  callBack?(data: Body): void
}

/** One frame of the server, or a predicted one. */
export class FrameData {
  /** The frame's pushes, in the order of their arrival. */
  readonly battleDataBuffer: BattleDataEntry[] = []
  /** The heroes' movements in this frame; filled when the frame is played. */
  readonly moveDataBuffer: MoveData[] = []
  /** The places that moving heroes have on the server at the end of the frame. */
  heroPos: FramePush['heroPosList']

  constructor(public frameId: number) {}

  addBattleData(entry: BattleDataEntry): void {
    this.battleDataBuffer.push(entry)
  }

  clearBattleData(): void {
    this.battleDataBuffer.length = 0
  }

  positionOf(key: string): Vec2 | undefined {
    for (const entry of this.heroPos ?? NO_POSITIONS) {
      if (String(entry?.uid) === key && Number.isFinite(entry.x + entry.y)) return entry
    }
  }

  isEmptyFrame(): boolean {
    return this.battleDataBuffer.length === 0 && this.moveDataBuffer.length === 0
  }
}
