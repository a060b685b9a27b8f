import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiObjectPool } from '#platform/ui/FuiObjectPool'
import { registerKind } from '#platform/ui/kinds'

export type ListLayout = 'column' | 'row' | 'flowRow' | 'flowColumn' | 'page'
// biome-ignore lint/suspicious/noExplicitAny: the caller knows which class its rows have
export type ItemRenderer = (index: number, item: any) => void
// biome-ignore lint/suspicious/noExplicitAny: the caller knows which class its rows have
export type ItemClickListener = (item: any, event: FuiEvent) => void

export class FuiList extends FuiComponent {
  layout: ListLayout = 'column'
  lineGap = 0
  columnGap = 0
  align: 'left' | 'center' | 'right' = 'left'
  verticalAlign: 'top' | 'middle' | 'bottom' = 'top'
  defaultItem = ''
  itemRenderer: ItemRenderer | null = null
  numItems = 0
  readonly pool = new FuiObjectPool()
  selectionMode: 'single' | 'multiple' | 'none' = 'single'
  /** Item index, -1 none. */
  selectedIndex = -1
  selectedTrigger: 'touch-begin' | 'click' = 'click'
  scrollItemToViewOnClick = true
  readonly firstInView: number = 0
  readonly apexIndex: number = 0

  setVirtual(_loop = false): void {}

  /** Renders the built rows again; scroll and selection stay. */
  refresh(): void {}

  addFromPool(_url?: string): FuiObject | null {
    return null
  }

  returnToPool(_child: FuiObject): void {}
  returnAllToPool(): void {}
  removeChildrenToCommPool(_first = 0, _last = -1): void {}
  asyncNumItems(_real: number, _preload: number, _done?: () => void): void {}
  clearSelection(): void {}
  selectedOnTouchStart(): void {}
  selectedOnCLICK(): void {}
  onItemClick(_fn: ItemClickListener, _owner?: object): void {}
  offItemClick(_fn: ItemClickListener, _owner?: object): void {}
  scrollToView(_index: number, _animated = false, _setFirst = false): void {}

  childIndexToItemIndex(childIndex: number): number {
    return childIndex
  }

  itemIndexToChildIndex(itemIndex: number): number {
    return itemIndex
  }

  itemAt(_itemIndex: number): FuiObject | null {
    return null
  }

  /** The list's own length from its rows, now. */
  resizeToFit(_count?: number, _minSize?: number): void {}
}

registerKind('list', FuiList)
