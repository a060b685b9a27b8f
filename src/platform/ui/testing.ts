/** For tests of the UI: makes packages from plain records, without files. */
import '#platform/ui/all'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ItemData } from '#platform/ui/format'

/**
 * Adds a package and drops an earlier one of that name, so that each test may begin with its own:
 *
 *     addTestPackage('shop', { row: { kind: 'component', size: [100, 40], children: [] } })
 *     FuiPackage.create('shop', 'row')
 */
export function addTestPackage(name: string, items: Record<string, ItemData>): FuiPackage {
  if (FuiPackage.has(name)) FuiPackage.remove(name)
  return FuiPackage.fuiAddData({ format: 1, id: `id-${name}`, name, items }, `test/${name}`)
}
