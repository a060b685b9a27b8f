/*
 * Keeps the place of the finger on "box" in `touch`, in the window's own coordinates: begin and
 * move events set it, end and cancel events clear it.
 */
import { RaviziWindow } from '#modules/RaviziModule/RaviziWindow'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { Vec2 } from '#platform/util/geometry'

export class RaviziMainMenuWindow extends RaviziWindow {
  /** The place of a finger on "box"; null while there is none. */
  touch: Vec2 | null = null

  protected override initEvent(): void {
    const box = this.getComponent('box')
    const follow = ({ pos }: FuiEvent) => {
      this.touch = this.globalToLocal(pos.x, pos.y)
    }
    const forget = () => {
      this.touch = null
    }
    // Without a "box" nothing is registered, and `touch` stays null.
    for (const type of [FuiEvents.TOUCH_BEGIN, FuiEvents.TOUCH_MOVE]) box?.on(type, follow)
    for (const type of [FuiEvents.TOUCH_END, FuiEvents.TOUCH_CANCEL]) box?.on(type, forget)
  }
}
