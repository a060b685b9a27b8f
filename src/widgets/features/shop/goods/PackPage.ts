import type { ShopPageType } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

export interface PackCell {
  shopData: ShopTypeData | null
  setData(pack: ShopTypeData): void
}

/** Packs of currency. */
export class PackPage extends MyComponent(FuiComponent) {
  goodsList!: FuiList

  showPacks(...pageTypes: ShopPageType[]): void {
    const packs = pageTypes.flatMap((pageType) => ShopConfig.inst.getItemsByPageType(pageType))
    this.goodsList.itemRenderer = (index, cell: PackCell) => cell.setData(packs[index])
    this.goodsList.numItems = packs.length
    this.goodsList.ensureSize()
  }
}
