import type { FuiObject } from '#platform/ui/FuiObject'
import type { Align, VerticalAlign } from '#platform/util/align'
import { ROOM_BEFORE } from '#platform/util/align'
import type { Size } from '#platform/util/geometry'

/** One column; one row; left to right, then the next line; top to bottom, then the next column; like `flowRow`, with pages side by side. */
export type ListLayout = 'column' | 'row' | 'flowRow' | 'flowColumn' | 'page'

export interface ListForm {
  layout: ListLayout
  /** The distance between rows that lie one above the other. */
  lineGap: number
  columnGap: number
  /** The content's alignment while it is smaller than the view. */
  align: Align
  verticalAlign: VerticalAlign
  /** Size of the view. */
  width: number
  height: number
}

/** A row that is too wide by less than this still fits into the line, because widths aren't exact. */
const SLACK = 0.5

export function isVertical(layout: ListLayout): boolean {
  return layout === 'column' || layout === 'flowRow'
}

/** How far content that is smaller than the view is moved by its alignment. */
export function alignOffset(form: ListForm, width: number, height: number): { x: number; y: number } {
  return { x: Math.max(0, form.width - width) * ROOM_BEFORE[form.align], y: Math.max(0, form.height - height) * ROOM_BEFORE[form.verticalAlign] }
}

/** The position across the scroll direction that the layout last gave to a row. */
const putAcross = new WeakMap<FuiObject, number>()

/** Has to be called for a new row, so that it is placed in both directions. */
export function forgetPlace(row: FuiObject): void {
  putAcross.delete(row)
}

/**
 * Places a row's top left corner. If code has moved a row of a single column or row across the scroll direction, as
 * carousels do, that position is kept.
 */
export function placeRow(row: FuiObject, left: number, top: number, layout: ListLayout): void {
  const x = left + row.x - row.fuiLeft
  const y = top + row.y - row.fuiTop
  if (layout !== 'column' && layout !== 'row') {
    row.setPosition(x, y)
    return
  }
  const isColumn = layout === 'column'
  const before = putAcross.get(row)
  if (before !== undefined && before !== (isColumn ? row.x : row.y)) {
    row.setPosition(isColumn ? row.x : x, isColumn ? y : row.y)
    return
  }
  putAcross.set(row, isColumn ? x : y)
  row.setPosition(x, y)
}

/** Places all visible rows, whatever their sizes, and returns the room that they take. */
export function placeRows(rows: readonly FuiObject[], form: ListForm): Size {
  const { layout } = form
  const goesDown = layout === 'column' || layout === 'flowColumn'
  const wraps = layout !== 'column' && layout !== 'row'
  const room = goesDown ? form.height : form.width
  const [gapAlong, gapAcross] = goesDown ? [form.lineGap, form.columnGap] : [form.columnGap, form.lineGap]

  const shown = rows.filter((row) => row.fuiShown)
  const places: { left: number; top: number }[] = []
  let page = 0
  let line = 0
  let thickness = 0
  let along = 0
  let longest = 0
  let isFirst = true
  for (const row of shown) {
    const [length, depth] = goesDown ? [row.height, row.width] : [row.width, row.height]
    if (wraps && !isFirst && along + length > room + SLACK) {
      line += thickness + gapAcross
      along = 0
      thickness = 0
      if (layout === 'page' && line + depth > form.height + SLACK) {
        page++
        line = 0
      }
    }
    places.push(goesDown ? { left: line, top: along } : { left: along + page * form.width, top: line })
    longest = Math.max(longest, along + length)
    thickness = Math.max(thickness, depth)
    along += length + gapAlong
    isFirst = false
  }

  const across = line + thickness
  const size = goesDown ? { width: across, height: longest } : { width: longest, height: across }
  if (layout === 'page' && shown.length > 0) Object.assign(size, { width: (page + 1) * form.width, height: form.height })
  const offset = alignOffset(form, size.width, size.height)
  shown.forEach((row, i) => {
    placeRow(row, places[i].left + offset.x, places[i].top + offset.y, layout)
  })
  return size
}
