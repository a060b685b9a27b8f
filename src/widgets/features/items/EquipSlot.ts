import type { ItemSubType } from '#common/define/Enums'
import { Controller } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { campOfEquip, isSkillEquip } from '#widgets/features/items/equipment'
import { selectPage } from '#widgets/selectPage'

/** One of a role's slots for equipment. */
export class EquipSlot extends MyComponent(FuiButton) {
  /** 1 to 12. */
  slotPos = 0
  itemInfo: ItemInfo | undefined = undefined

  private txtName!: FuiObject
  private nextOpenLevel!: FuiObject
  private iconContainer!: FuiComponent
  @Controller('ctrlState') private state!: FuiController
  declare private cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this.cell = cellWithoutTips(this.iconContainer)
  }

  get isLock(): boolean {
    return this.state.selectedPage === 'locked'
  }

  get isEmpty(): boolean {
    return this.state.selectedPage === 'empty'
  }

  get isUsed(): boolean {
    return this.state.selectedPage === 'used'
  }

  getItemEquipBox(): ItemBaseBox {
    return this.cell
  }

  initSlot(subType: ItemSubType): void {
    selectPage(this, 'ctrlTypeC', isSkillEquip(subType) ? 2 : 1)
    selectPage(this, 'roleTypeC', campOfEquip(subType))
  }

  /** `opensAt`: the level to name, for a slot that is the next to open. */
  setContent(isOpen: boolean, item: ItemInfo | undefined, opensAt: number | undefined): void {
    this.itemInfo = item
    this.state.selectedPage = item ? 'used' : isOpen ? 'empty' : 'locked'
    this.nextOpenLevel.text = opensAt && !item ? `${opensAt}级开启` : ''
    if (!item) return
    this.txtName.text = item.itemTypeData.name
    this.cell.initView(item)
    this.cell.showBg(false)
    this.cell.getChild('frameCom').visible = false
  }

  setChosen(on: boolean): void {
    selectPage(this, 'chosenC', on)
  }

  setHide(on: boolean): void {
    selectPage(this, 'hideC', on)
  }

  onLoadEquip(): void {
    this.getTransition('t0').play()
  }
}
