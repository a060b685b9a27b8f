import { advance } from '#battle/frames/displacement'
import type { Vec2 } from '#platform/util/geometry'

interface Guess extends Vec2 {
  /** The frame that it is about; a record of an earlier use of its slot names another one. */
  frameId: number
}

/**
 * Where the client has put the heroes at the end of each frame that it predicted and the server has not confirmed.
 * Those frames follow each other without a gap, so their records lie in a ring and are used again.
 */
export class Forecasts {
  private readonly ring: Map<string, Guess>[]
  private first = 0
  private last = -1
  private readonly at: Vec2 = { x: 0, y: 0 }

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

  /** Notes a hero's place in the frame that was opened last. */
  note(key: string, x: number, y: number): void {
    this.write(this.last, key, x, y)
  }

  get(frameId: number, key: string): Vec2 | undefined {
    const guess = this.has(frameId) ? this.slot(frameId).get(key) : undefined
    return guess?.frameId === frameId ? guess : undefined
  }

  /** Puts the oldest guess on the server's place and repeats the later steps from there. Writes into `error` how far that has moved the latest guess. */
  replay(key: string, serverPos: Vec2, target: Vec2, error: Vec2): void {
    const oldest = this.get(this.first, key)
    if (!oldest) return
    let { x: fromX, y: fromY } = oldest
    this.at.x = serverPos.x
    this.at.y = serverPos.y
    for (let frameId = this.first; frameId <= this.last; frameId++) {
      const guess = this.get(frameId, key)
      if (!guess) continue
      const { x, y } = guess
      advance(this.at, x - fromX, y - fromY, target)
      guess.x = this.at.x
      guess.y = this.at.y
      error.x = guess.x - x
      error.y = guess.y - y
      fromX = x
      fromY = y
    }
  }

  /** The hero was put on this place, which takes back every step that was predicted for it. */
  pin(key: string, { x, y }: Vec2): void {
    for (let frameId = this.first; frameId <= this.last; frameId++) this.write(frameId, key, x, y)
  }

  /** The server has told this frame and those before it. */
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
    let guess = slot.get(key)
    if (!guess) {
      guess = { x, y, frameId }
      slot.set(key, guess)
    }
    guess.x = x
    guess.y = y
    guess.frameId = frameId
  }

  private slot(frameId: number): Map<string, Guess> {
    return this.ring[frameId % this.ring.length]
  }
}
