import { BATTLE_UI } from '#battle/context/battleUi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { PickItem } from '#battle/hud/controls/pickUp/PickItem'
import { onTouches } from '#battle/hud/controls/pieces/touchControls'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** ms in which a leaving row closes its gap. */
const COLLAPSE_TIME = 250

/** Rows in a box that clips them. An item that stays keeps its row; rows that have left are used again. */
export class PickItemList {
  private readonly rows: PickItem[] = []
  private readonly pool: PickItem[] = []
  private scrolled = 0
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
      row.room -= (elapsed / COLLAPSE_TIME) * row.height
      if (row.room > 0) continue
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

  private grab({ y }: RawTouch): void {
    this.fingerY = y
  }

  private scroll({ y }: RawTouch): void {
    this.scrolled += y - this.fingerY
    this.fingerY = y
  }

  private layOut(): void {
    let height = 0
    for (const row of this.rows) height += row.room
    this.scrolled = Math.max(0, Math.min(this.scrolled, height - this.box.height))
    let y = -this.scrolled
    for (const row of this.rows) {
      row.y = y
      // Hidden, because a row outside the box would still take touches.
      row.visible = y < this.box.height && y > -row.height
      y += row.room
    }
  }
}
