import { CommUI } from '#framework/ui/CommUI'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

export interface Reward {
  id: number
  amount: number
}

export class ATGuideUIItem extends FuiComponent {
  declare private cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this.cell = CommUI.itemBaseBox<ItemBaseBox>(this.getChild('boxComp'))
  }

  setData({ id, amount }: Reward): void {
    const item = ItemConfig.inst.getTypeData(id)
    this.getChild('numTxt').text = amount
    this.getChild('nameTxt').text = item?.name ?? ''
    this.cell.initView(item)
  }
}
