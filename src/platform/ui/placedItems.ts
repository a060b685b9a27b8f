import type { FuiPackage } from '#platform/ui/FuiPackage'
import type { ObjectData } from '#platform/ui/format'
import type { PackageItem } from '#platform/ui/PackageItem'

/** The components that the child shows: its own item, the rows of a list, or what a loader shows on its pages. */
function shownBy(pkg: FuiPackage, { item, set, gears, rows = [] }: ObjectData): PackageItem[] {
  const icons = gears?.icon ? [gears.icon.otherwise, ...Object.values(gears.icon.pages)] : []
  const references = [item, set?.defaultItem, set?.url, ...icons, ...rows.map((row) => row.item)]
  return references.flatMap((one) => (one ? (pkg.fuiItemOf(String(one)) ?? []) : [])).filter(({ kind }) => kind === 'component')
}

/** What stands at the children of that name, at any depth, whatever the items are called. */
export function itemsAt(outer: PackageItem, childName: string): Set<PackageItem> {
  const found = new Set<PackageItem>()
  const seen = new Set<PackageItem>()
  const search = (item: PackageItem) => {
    if (item.fuiData.kind !== 'component' || seen.has(item)) return
    seen.add(item)
    for (const child of item.fuiData.children) {
      for (const shown of shownBy(item.owner, child)) {
        if (child.name === childName) found.add(shown)
        search(shown)
      }
    }
  }
  search(outer)
  return found
}
