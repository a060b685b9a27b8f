import { UIDefine } from '#common/define/UIDefine'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** Fills a virtual list whose pages have rows of different kinds. */
export function fillWith<Data>(list: FuiList, item: string, records: readonly Data[]): void {
  const url = FuiPackage.itemUrl(UIDefine.Invite, item)
  // Set only when it changes: with the old item, the list would keep rows of another kind.
  if (list.defaultItem !== url) list.numItems = 0
  list.defaultItem = url
  list.itemRenderer = (index, row: { setData(record: Data, index: number): void }) => row.setData(records[index], index)
  list.numItems = records.length
}
