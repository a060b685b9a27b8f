/** For tests of the UI: packages out of plain records, without any file. */
import '#platform/ui/all'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ItemData, PackageData } from '#platform/ui/format'

/**
 * Adds a package, the one test's name for another's leaving no trace: an earlier package of that name goes first.
 *
 *     addTestPackage('Shop', { Row: { kind: 'component', size: [100, 40], children: [] } })
 */
export function addTestPackage(name: string, items: Record<string, ItemData>, more: Partial<PackageData> = {}): FuiPackage {
  if (FuiPackage.has(name)) FuiPackage.remove(name)
  return FuiPackage.fuiAddData({ format: 1, id: `id-${name}`, name, items, ...more }, `test/${name}`)
}
