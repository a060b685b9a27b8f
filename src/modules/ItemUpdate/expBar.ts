import type { ItemInfo } from '#models/vo/ItemInfo'
import { expToNextLevel } from '#modules/ItemUpdate/levels'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'

/** The bar of a level that has no end. */
export const FULL = 100

export function setBar(bar: FuiProgressBar, value: number, max: number): void {
  bar.max = max || FULL
  bar.value = max ? value : FULL
}

/** Shows how far a piece is on its way to the next level. */
export function setExpBar(bar: FuiProgressBar, { feedExp, itemTypeData }: ItemInfo): void {
  setBar(bar, feedExp, expToNextLevel(itemTypeData))
}
