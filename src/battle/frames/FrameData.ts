import type { MoveData } from '#battle/frames/MoveData'

/** A push that waits for the frame that carries it. */
export interface BattleDataEntry<Body = unknown> {
  route: string
  data: Body
  callBack?(data: Body): void
}

/** One frame of the server, or a predicted one. */
export class FrameData {
  /** Its pushes, in the order of their arrival. */
  readonly battleDataBuffer: BattleDataEntry[] = []
  /** The movement records that it applies; filled when it is played. */
  readonly moveDataBuffer: MoveData[] = []

  constructor(public frameId: number) {}

  addBattleData(entry: BattleDataEntry): void {
    this.battleDataBuffer.push(entry)
  }

  clearBattleData(): void {
    this.battleDataBuffer.length = 0
  }

  isEmptyFrame(): boolean {
    return this.battleDataBuffer.length === 0 && this.moveDataBuffer.length === 0
  }
}
