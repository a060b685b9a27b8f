import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { TipsCell } from '#widgets/cells/ItemTipsMgr'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'

const HOLD_MS = 500
/** A finger that moves further than this ends the long press. */
const MAX_DRIFT = 5

/** Shows the tips of a cell for as long as it is pressed. */
export class TipsPress {
  private timer: TimerId | undefined
  private shown: 'at once' | 'after holding' | null = null

  constructor(private readonly cell: TipsCell) {}

  begin({ id, pos }: FuiEvent, mustHold: boolean): void {
    timers.clear(this.timer)
    if (!mustHold) {
      this.show('at once')
      return
    }
    this.timer = timers.once(() => {
      const { x, y } = FuiRoot.inst.input.touchPosition(id)
      if (Math.hypot(x - pos.x, y - pos.y) <= MAX_DRIFT) this.show('after holding')
    }, HOLD_MS)
  }

  private show(how: 'at once' | 'after holding'): void {
    this.shown = how
    ItemTipsMgr.getInstance().showItemTips(this.cell)
  }

  /** A long press that showed the tips doesn't also choose the cell. */
  end(event?: FuiEvent): void {
    timers.clear(this.timer)
    if (this.shown) ItemTipsMgr.getInstance().hideItemTips()
    if (event && this.shown === 'after holding') FuiRoot.inst.input.cancelClick(event.id)
    this.shown = null
  }
}
