import { BATTLE_UI } from '#battle/context/battleUi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { PickItem } from '#battle/hud/controls/pickUp/PickItem'
import { onTouches } from '#battle/hud/pieces/touches'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** The gap of a leaving row closes in this time. */
const COLLAPSE_TIME_MS = 250

/** The rows of the pick-up list, in a box that clips them. An item keeps its row as long as it is listed; rows that have left are reused. */
export class PickItemList {
  private readonly rows: PickItem[] = []
  private readonly pool: PickItem[] = []
  private scrollOffset = 0
  private fingerY = 0

  constructor(private readonly box: FuiComponent) {
    box.clipChildren = true
  }

  setData(entities: readonly CoreEntity[]): void {
    for (const row of this.rows) if (row.entity && !entities.some(({ hashCode }) => hashCode === row.hashCode)) row.hideItem()
    for (const entity of entities) if (!this.rows.some((row) => row.entity && row.hashCode === entity.hashCode)) this.addRow(entity)
    this.layOut()
  }

  onEcsUpdate(elapsed: number): void {
    for (let i = this.rows.length - 1; i >= 0; i--) {
      const row = this.rows[i]
      if (row.entity) continue
      row.takenHeight -= (elapsed / COLLAPSE_TIME_MS) * row.height
      if (row.takenHeight > 0) continue
      row.visible = false
      this.rows.splice(i, 1)
      this.pool.push(row)
    }
    this.layOut()
  }

  private addRow(entity: CoreEntity): void {
    const row = this.pool.pop() ?? this.createRow()
    row.visible = true
    row.showItem(entity)
    this.rows.push(row)
  }

  /** The rows listen, not the box, so that touches between them reach the scene. */
  private createRow(): PickItem {
    const row = this.box.addChild(FuiUtil.createObject<PickItem>(BATTLE_UI, 'PickItem')!)
    onTouches(row, this, this.grab, undefined, this.scroll)
    return row
  }

  // Raw touches count y upwards: a finger that moves up scrolls down.

  private grab({ y }: RawTouch): void {
    this.fingerY = y
  }

  private scroll({ y }: RawTouch): void {
    this.scrollOffset += y - this.fingerY
    this.fingerY = y
  }

  private layOut(): void {
    let height = 0
    for (const row of this.rows) height += row.takenHeight
    this.scrollOffset = Math.max(0, Math.min(this.scrollOffset, height - this.box.height))
    let y = -this.scrollOffset
    for (const row of this.rows) {
      row.y = y
      // Hidden, because a row outside the box would still take touches.
      row.visible = y < this.box.height && y > -row.height
      y += row.takenHeight
    }
  }
}
