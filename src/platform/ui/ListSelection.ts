import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A row in a plain list; an item's number where rows come and go. */
type Key = FuiObject | number

/** Which items of a list are selected. */
export class ListSelection {
  private readonly _keys = new Set<Key>()

  constructor(private readonly _list: FuiList) {}

  /** The first selected item, -1 when there is none. */
  get index(): number {
    if (this._list.fuiIsVirtual) return this._keys.size > 0 ? Math.min(...(this._keys as Set<number>)) : -1
    return this._list.children.findIndex((row) => this._isOn(row))
  }

  /** Selects only this row. */
  select(index: number): void {
    this.clear()
    const key = this._list.fuiIsVirtual ? index : this._list.children[index]
    if (index >= 0 && index < this._list.numItems && key !== undefined) this._set(key, true)
  }

  clear(): void {
    this._keys.clear()
    for (const row of this._list.children) this._show(row, false)
  }

  /** A tap on a row. */
  tap(row: FuiObject): void {
    const { selectionMode, fuiIsVirtual } = this._list
    if (selectionMode === 'none') return
    const key = fuiIsVirtual ? this._list.childIndexToItemIndex(this._list.getChildIndex(row)) : row
    const isOn = fuiIsVirtual ? this._keys.has(key) : this._isOn(row)
    if (selectionMode === 'multiple') this._set(key, !isOn)
    else if (!isOn || this._keys.size > 1) {
      this.clear()
      this._set(key, true)
    }
  }

  /** The row now stands for that item. */
  apply(row: FuiObject, item: number): void {
    this._show(row, this._keys.has(item))
  }

  forget(key: Key): void {
    this._keys.delete(key)
  }

  /** Items beyond the end are gone. */
  cut(count: number): void {
    for (const key of this._keys) if (typeof key === 'number' && key >= count) this._keys.delete(key)
  }

  private _set(key: Key, on: boolean): void {
    if (on) this._keys.add(key)
    else this._keys.delete(key)
    if (typeof key !== 'number') {
      this._show(key, on)
      return
    }
    this._list.children.forEach((row, i) => {
      if (this._list.childIndexToItemIndex(i) === key) this._show(row, on)
    })
  }

  /** Buttons that can be selected know best: game code and controllers switch them as well. */
  private _isOn(row: FuiObject): boolean {
    return row instanceof FuiButton && row.mode !== 'common' ? row.selected : this._keys.has(row)
  }

  private _show(row: FuiObject, on: boolean): void {
    if (row instanceof FuiButton) row.selected = on
  }
}
