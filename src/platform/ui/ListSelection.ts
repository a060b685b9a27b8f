import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Plain lists select rows; virtual lists select item numbers, because their rows are reused. */
type Key = FuiObject | number

/** The selected items of a list. */
export class ListSelection {
  private readonly keys = new Set<Key>()

  constructor(private readonly list: FuiList) {}

  /** The first selected item; -1 if there is none. */
  get index(): number {
    if (this.list.fuiIsVirtual) return this.keys.size > 0 ? Math.min(...(this.keys as Set<number>)) : -1
    return this.list.children.findIndex((row) => this.isOn(row))
  }

  /** Selects this row and deselects all others. */
  select(index: number): void {
    this.clear()
    const key = this.list.fuiIsVirtual ? index : this.list.children[index]
    if (index >= 0 && index < this.list.numItems && key !== undefined) this.set(key, true)
  }

  clear(): void {
    this.keys.clear()
    for (const row of this.list.children) this.show(row, false)
  }

  /** Called when a row is tapped. Lists switch off that their rows tick themselves; where code has switched it on again, the row has done so already. */
  tap(row: FuiObject): void {
    const { selectionMode, fuiIsVirtual } = this.list
    if (selectionMode === 'none' || (row instanceof FuiButton && row.changeStateOnClick)) return
    const key = fuiIsVirtual ? this.list.childIndexToItemIndex(this.list.getChildIndex(row)) : row
    const isOn = fuiIsVirtual ? this.keys.has(key) : this.isOn(row)
    if (selectionMode === 'multiple') this.set(key, !isOn)
    else if (!isOn || this.keys.size > 1) {
      this.clear()
      this.set(key, true)
    }
  }

  /** Called when a row is reused for another item. */
  apply(row: FuiObject, item: number): void {
    this.show(row, this.keys.has(item))
  }

  forget(key: Key): void {
    this.keys.delete(key)
  }

  /** Called when the list has become shorter. */
  cut(count: number): void {
    for (const key of this.keys) if (typeof key === 'number' && key >= count) this.keys.delete(key)
  }

  private set(key: Key, on: boolean): void {
    if (on) this.keys.add(key)
    else this.keys.delete(key)
    if (typeof key !== 'number') {
      this.show(key, on)
      return
    }
    this.list.children.forEach((row, i) => {
      if (this.list.childIndexToItemIndex(i) === key) this.show(row, on)
    })
  }

  /** For buttons their own `selected` counts, because game code and controllers change it too. */
  private isOn(row: FuiObject): boolean {
    return row instanceof FuiButton && row.mode !== 'common' ? row.selected : this.keys.has(row)
  }

  private show(row: FuiObject, on: boolean): void {
    if (row instanceof FuiButton) row.selected = on
  }
}
