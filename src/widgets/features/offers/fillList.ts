import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** Fills the list with rows made from that item, whatever its package has put there. `item`: "package/item". */
export function fillList<Data, Row>(
  list: FuiList,
  item: `${string}/${string}`,
  data: readonly Data[],
  show: (row: Row, one: Data, index: number) => void,
): void {
  const [pkgName, name] = item.split('/')
  const url = FuiPackage.itemUrl(pkgName, name)
  const made = FuiPackage.itemByUrl(url)
  if (list.defaultItem !== url || list.children.some(({ packageItem }) => packageItem !== made)) list.returnAllToPool()
  list.defaultItem = url
  list.itemRenderer = (index, row) => show(row, data[index], index)
  list.numItems = data.length
}
