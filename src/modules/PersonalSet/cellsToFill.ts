import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { selectPageIfThere } from '#widgets/selectPage'

/** How many cells a list needs to fill its view, or its last row if there are more. The surplus cells are empty. */
export function cellsToFill(list: FuiList, count: number, cell: { w: number; h: number; gap: number }): number {
  if (count === 0) return 0
  // Cells that are enlarged on a wide screen leave room for fewer; the view is measured in the cells' own units.
  const { viewWidth, viewHeight } = list.scrollPane ?? { viewWidth: list.width, viewHeight: list.height }
  const fitting = (room: number, size: number) => Math.max(1, Math.floor((room + cell.gap + 0.5) / (size + cell.gap)))
  const columns = fitting(viewWidth, cell.w)
  return columns * Math.max(fitting(viewHeight, cell.h), Math.ceil(count / columns))
}

/** `isFilled`: empty cells ignore touches. */
export function fillCell(cell: FuiComponent, isFilled: boolean): boolean {
  selectPageIfThere(cell, 'filled', isFilled ? 'yes' : 'no')
  cell.touchable = isFilled
  return isFilled
}
