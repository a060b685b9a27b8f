/*
 * Fills a list with the packs of one or more shop pages, in the order in which the pages are
 * passed. Each call sets a renderer bound to its own packs before the count, so that no cell is
 * drawn from an earlier call's packs.
 */
import type { ShopPageType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

export interface PackCell {
  shopData: ShopTypeData | null
  setData(pack: ShopTypeData): void
}

/** Packs of currency. */
export class PackPage extends MyFuiComponent {
  goodsList!: FuiList

  showPacks(...pageTypes: ShopPageType[]): void {
    const packs = pageTypes.flatMap((pageType) => ShopConfig.inst.getItemsByPageType(pageType))
    this.goodsList.itemRenderer = (index, cell: PackCell) => cell.setData(packs[index])
    this.goodsList.numItems = packs.length
    this.goodsList.ensureSize()
  }
}
