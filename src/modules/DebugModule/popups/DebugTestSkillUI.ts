import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiRoot } from '#platform/ui/FuiRoot'

const INNER = 25
const OUTER = 100

/** The sector at that offset from the wheel's middle, y downwards: 0 below, 1 up to the left, 2 up to the right. */
export function sectorAt(x: number, y: number): number | undefined {
  const distance = Math.hypot(x, y)
  if (distance <= INNER || distance > OUTER) return undefined
  const angle = (Math.atan2(y, x) + 2 * Math.PI) % (2 * Math.PI)
  if (angle > 0.52 && angle < 2.62) return 0
  return angle >= 2.62 && angle < 4.71 ? 1 : 2
}

/** Tells at which of three skills a drag points, wherever the drag has begun. */
export class DebugTestSkillUI extends MyFuiComponent {
  override onEnable(): void {
    super.onEnable()
    FuiRoot.inst.on(FuiEvents.TOUCH_MOVE, this.follow, this)
  }

  override onDisable(): void {
    super.onDisable()
    FuiRoot.inst.off(FuiEvents.TOUCH_MOVE, this.follow, this)
  }

  private follow({ pos }: FuiEvent): void {
    const { x, y } = this.globalToLocal(pos.x, pos.y)
    const sector = sectorAt(x, y)
    for (const i of [0, 1, 2]) this.findChild(`txt${i}`)!.text = i === sector ? '选中' : '未选中'
  }
}
