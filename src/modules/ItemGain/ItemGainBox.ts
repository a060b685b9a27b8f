import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { CommUI } from '#framework/ui/CommUI'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

/** One reward. It turns over after a delay. */
export class ItemGainBox extends MyFuiComponent {
  private itemContainer!: FuiComponent
  private nameTxt!: FuiObject
  declare private cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this.cell = CommUI.itemBaseBox(this.itemContainer)
    // Taps on a reward only show its tips, and don't close the screen.
    this.cell.onClick((event: FuiEvent) => event.stopPropagation())
  }

  initView(item: ItemInfo): void {
    this.setShown(false)
    this.nameTxt.text = item.itemTypeData.name ?? ''
    this.cell.initView(item)
    this.cell.setNum(item.amount)
    this.cell.setDay()
    this.cell.showItemAni()
  }

  turnOver(): void {
    this.setShown(true)
    this.getTransition('t0').play()
  }

  /** Leaves `visible` alone: the list gives hidden cards no room, so each new card would move the earlier ones. */
  private setShown(isShown: boolean): void {
    this.alpha = Number(isShown)
    this.touchable = isShown
  }
}
