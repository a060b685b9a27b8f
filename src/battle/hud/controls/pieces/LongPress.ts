import { touchRecord } from '#battle/hud/panel/BattleMiscMgr'
import type { TouchRecord } from '#battle/hud/panel/TipsCloser'
import { Config } from '#common/Config'
import type { RawTouch } from '#platform/engine/input'

/** Times a finger that rests on a button. */
export class LongPress {
  private touch: TouchRecord | null = null
  private heldFor = 0

  begin(touch: RawTouch): void {
    this.touch = touchRecord(touch)
    this.heldFor = 1
  }

  /** Ends the long press when the pointer has moved. A finger may move more than a mouse, because it is less steady. */
  move({ x, y }: RawTouch): void {
    if (this.touch && Math.hypot(x - this.touch.xpos, y - this.touch.ypos) >= (Config.isPhone ? 10 : 5)) this.end()
  }

  end(): void {
    this.touch = null
  }

  /** Returns the touch once, in the frame in which it has lasted longer than `limit` ms. */
  advance(elapsed: number, limit: number): TouchRecord | null {
    const { touch } = this
    this.heldFor += elapsed
    if (!touch || this.heldFor <= limit) return null
    this.end()
    return touch
  }
}
