/*
 * Keeps a short queue of timed lines and mirrors it in a list widget. addRecord appends at the end
 * with the current battle time, so OnEcsUpdate needs to look only at the front to find expired
 * lines. Rows read their line from the queue by index, which is why the queue is changed first and
 * resize follows. Subclasses supply the row's item name, the limit and the lifetime.
 */
import { createBattleUi } from '#battle/context/battleUi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { passedTime } from '#common/BattleTime'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { MyScrollList } from '#widgets/lists/MyScrollList'

export interface LineRow<Line> extends FuiComponent {
  setData(line: Line): void
}

/** A column of the latest events, each of which disappears after a while. */
export abstract class RecentLines<Line> extends BaseBattleUI {
  /** Oldest first. */
  private readonly dataArr: { line: Line; startTime: number }[] = []
  private listUI!: MyScrollList<LineRow<Line>>

  protected abstract get rowItem(): string
  protected abstract get maxLines(): number
  protected abstract get lifeSeconds(): number

  override onConstruct(): void {
    super.onConstruct()
    // Without a size, so that the list takes no touches from the joystick.
    const list = this.addChild(new MyScrollList<LineRow<Line>>())
    list.enableMask = false
    list.itemProvider = () => createBattleUi<LineRow<Line>>(this.rowItem)!
    list.itemRenderer = (index, row) => row.setData(this.dataArr[index].line)
    this.listUI = list
  }

  addRecord(line: Line): void {
    this.dataArr.push({ line, startTime: passedTime() })
    // One shift is enough, since one line is added at a time.
    if (this.dataArr.length > this.maxLines) this.dataArr.shift()
    this.resize()
  }

  clearAll(): void {
    this.dataArr.length = 0
    this.resize()
  }

  override OnEcsUpdate(): void {
    const lines = this.dataArr
    if (lines.length === 0) return
    // With lifeSeconds 5 at time 12000 the limit is 7000: a line from 6999 goes, one from 7000
    // stays.
    const oldest = passedTime() - 1000 * this.lifeSeconds
    while (lines.length > 0 && lines[0].startTime < oldest) lines.shift()
    // The count differs only after a removal, so frames without one leave the list alone.
    if (lines.length !== this.listUI.numItems) this.resize()
  }

  private resize(): void {
    this.listUI.numItems = this.dataArr.length
    this.height = this.listUI.contentHeight
  }
}
