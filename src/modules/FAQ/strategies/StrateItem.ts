import { FuiButton } from '#platform/ui/FuiButton'
import { Tagged } from '#platform/ui/text/Tagged'
import type { TownWikiTypeData } from '#tables/readers/TownWikiConfig'
import { TownWikiConfig } from '#tables/readers/TownWikiConfig'
import { selectPage } from '#widgets/selectPage'

/** A strategy in the list. The last entry has none, and can't be chosen. */
export class StrateItem extends FuiButton {
  setData(row: TownWikiTypeData | undefined, isSelected: boolean): void {
    this.title = Tagged.of(row?.title ?? '等待下次见到神秘人')
    this.enabled = row !== undefined
    this.selected = isSelected
    selectPage(this, 'new', row !== undefined && TownWikiConfig.inst.checkRedDot(row))
  }
}
