import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Shows on the minimap where an item is aimed. The item's script turns and updates it. */
export class BattleSmallMapArrowUI extends FuiComponent {
  private point: FuiObject | null = null

  setMapData(point: FuiObject): void {
    this.point = point
  }

  setRotation(degrees: number): void {
    this.rotation = degrees
  }

  OnEcsUpdate(): void {
    if (this.point && this.parent) this.setPosition(this.point.x, this.point.y)
  }

  override dispose(): void {
    this.point = null
    super.dispose()
  }
}
