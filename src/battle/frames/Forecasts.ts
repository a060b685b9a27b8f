import { advance } from '#battle/frames/displacement'
import type { Vec2 } from '#platform/util/geometry'

interface PredictedPos extends Vec2 {
  /** The predicted frame. A record that is left from an earlier use of its slot has another one. */
  frameId: number
}

/**
 * The places of the heroes at the end of each frame that the client has predicted and the server hasn't sent yet. These frames follow each other
 * without a gap, so their records lie in a ring and are used again.
 */
export class Forecasts {
  private readonly ring: Map<string, PredictedPos>[]
  private first = 0
  private last = -1
  private readonly corrected: Vec2 = { x: 0, y: 0 }

  /** `capacity`: the most frames that can be unconfirmed. */
  constructor(capacity: number) {
    this.ring = Array.from({ length: capacity }, () => new Map())
  }

  has(frameId: number): boolean {
    return frameId >= this.first && frameId <= this.last
  }

  /** Begins the prediction of the frame after the last one. */
  open(frameId: number): void {
    if (this.last < this.first) this.first = frameId
    this.last = frameId
  }

  /** Keeps a hero's predicted place in the frame that was opened last. */
  record(key: string, x: number, y: number): void {
    this.write(this.last, key, x, y)
  }

  get(frameId: number, key: string): Vec2 | undefined {
    const prediction = this.has(frameId) ? this.slot(frameId).get(key) : undefined
    return prediction?.frameId === frameId ? prediction : undefined
  }

  /**
   * Corrects a hero's oldest prediction to the server's place and repeats the later steps from there. Writes into `error` how far that has moved the
   * latest prediction.
   */
  replay(key: string, serverPos: Vec2, target: Vec2, error: Vec2): void {
    const oldest = this.get(this.first, key)
    if (!oldest) return
    let { x: fromX, y: fromY } = oldest
    const { corrected } = this
    corrected.x = serverPos.x
    corrected.y = serverPos.y
    for (let frameId = this.first; frameId <= this.last; frameId++) {
      const prediction = this.get(frameId, key)
      if (!prediction) continue
      const { x, y } = prediction
      advance(corrected, x - fromX, y - fromY, target)
      prediction.x = corrected.x
      prediction.y = corrected.y
      error.x = prediction.x - x
      error.y = prediction.y - y
      fromX = x
      fromY = y
    }
  }

  /** Sets the hero's place in all predicted frames, for a hero who has been stopped or moved there. */
  overwrite(key: string, { x, y }: Vec2): void {
    for (let frameId = this.first; frameId <= this.last; frameId++) this.write(frameId, key, x, y)
  }

  /** Drops the predictions of this frame and those before it, which the server has sent. */
  confirm(frameId: number): void {
    this.first = Math.max(this.first, frameId + 1)
  }

  clear(): void {
    this.first = 0
    this.last = -1
    for (const slot of this.ring) slot.clear()
  }

  private write(frameId: number, key: string, x: number, y: number): void {
    const slot = this.slot(frameId)
    let prediction = slot.get(key)
    if (!prediction) {
      prediction = { x, y, frameId }
      slot.set(key, prediction)
    }
    prediction.x = x
    prediction.y = y
    prediction.frameId = frameId
  }

  private slot(frameId: number): Map<string, PredictedPos> {
    return this.ring[frameId % this.ring.length]
  }
}
