import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { selectPageIfThere } from '#widgets/selectPage'

/** Shows an attribute's sign on its tile, and how near the value is to its maximum. `maxValue` 0: it has none. */
export function showAttributeTile(tile: FuiComponent, packageName: string, { desc, value, maxValue }: { desc: string; value: number; maxValue: number }): void {
  const amount = Math.abs(Math.round(value * 100) / 100)
  const isCapped = maxValue > 0 && amount >= maxValue
  selectPageIfThere(tile, 'state', isCapped ? 'capped' : amount ? 'some' : 'none')
  selectPageIfThere(tile, 'cap', maxValue > 0)
  const sign = tile.findChild<FuiLoader>('icoSign')
  if (sign) sign.url = FuiPackage.itemUrl(packageName, `Sign.${desc}`)
  const bar = tile.findChild<FuiProgressBar>('barCap')
  if (!bar) return
  bar.max = maxValue || 1
  bar.value = amount
}
