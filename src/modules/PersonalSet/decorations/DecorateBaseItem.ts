/*
 * Fills one reusable cell from a FrameInfo: the name, a picture, and the pages for worn, lock and
 * new. `initData` runs at each binding and calls `showIcon` and then `updateData`, which
 * subclasses override for their own kind.
 */
import { MyComponent } from '#framework/module/MyComponent'
import type { FrameInfo } from '#modules/PersonalSet/decorations/frameInfo'
import { isFrameNew, isFrameUsed } from '#modules/PersonalSet/decorations/frameInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { selectPage } from '#widgets/selectPage'

/** A cell of the grid. Cells are reused for other rows, so `setData` has to change everything. */
export class DecorateBaseItem extends MyComponent(FuiButton) {
  fData: FrameInfo | undefined = undefined

  initData(entry: FrameInfo): void {
    this.fData = entry
    this.title = entry.data.name
    this.showIcon(entry.data)
    this.updateData(entry)
  }

  protected showIcon(_row: FrameTypeData): void {}

  protected updateData({ data, isLocked }: FrameInfo): void {
    selectPage(this, 'state', isFrameUsed(data))
    selectPage(this, 'isLocked', isLocked)
    selectPage(this, 'isNew', isFrameNew(data))
  }

  /**
   * Does nothing here, so UnlockEffects can call it on a cell of any kind; a kind with a grey look
   * overrides it.
   */
  showGrayItem(_on: boolean): void {}
}
