import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { showItemCell } from '#widgets/features/showItemCell'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export class GiftItem extends MyComponent(FuiButton) {
  itemData: ItemTypeData | undefined = undefined
  private labName!: FuiObject

  setData(item: ItemTypeData): void {
    this.itemData = item
    this.labName.text = item.name
    showItemCell(this.getChild('box'), item.id)
    selectPageIfThere(this, 'subType', String(item.subType))
  }

  showChosen(isChosen: boolean): void {
    selectPage(this, 'sel', isChosen)
  }
}
