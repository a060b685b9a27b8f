import { MyComponent } from '#framework/module/MyComponent'
import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** One reward, which turns over when its time has come. */
export class ItemGainBox extends MyComponent(FuiComponent) {
  private itemContainer!: FuiComponent
  private nameTxt!: FuiObject
  declare private _cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this._cell = CommUI.itemBaseBox(this.itemContainer)
    // A tap that ends the reading of a reward's tips doesn't close the screen.
    this._cell.onClick((event: FuiEvent) => event.stopPropagation())
  }

  initView(item: ItemInfo): void {
    this.visible = false
    this.nameTxt.text = item.itemTypeData.name ?? ''
    this._cell.initView(item)
    this._cell.setNum(item.amount)
    this._cell.setDay()
    this._cell.showItemAni()
  }

  turnOver(): void {
    this.visible = true
    this.getTransition('t0').play()
  }
}
