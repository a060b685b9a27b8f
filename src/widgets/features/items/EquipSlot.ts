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

/** Pages of "ctrlState". */
enum State {
  LOCKED,
  EMPTY,
  USED,
}

/** One of a role's slots for equipment. */
export class EquipSlot extends MyComponent(FuiButton) {
  /** 1 to 12. */
  slotPos = 0
  itemInfo: ItemInfo | undefined = undefined

  private txtName!: FuiObject
  private nextOpenLevel!: FuiObject
  private textBg!: FuiObject
  private iconContainer!: FuiComponent
  @Controller('ctrlState') private state!: FuiController
  declare private cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this.cell = cellWithoutTips(this.iconContainer)
  }

  get isLock(): boolean {
    return this.state.selectedIndex === State.LOCKED
  }

  get isEmpty(): boolean {
    return this.state.selectedIndex === State.EMPTY
  }

  get isUsed(): boolean {
    return this.state.selectedIndex === State.USED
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
    const hasLabel = !!opensAt && !item
    this.itemInfo = item
    this.state.selectedIndex = item ? State.USED : isOpen ? State.EMPTY : State.LOCKED
    this.nextOpenLevel.visible = hasLabel
    this.nextOpenLevel.text = hasLabel ? `${opensAt}级开启` : ''
    this.textBg.alpha = Number(hasLabel)
    if (!item) return
    this.txtName.text = item.itemTypeData.name
    this.cell.initView(item)
    this.cell.showBg(false)
  }

  setHide(on: boolean): void {
    selectPage(this, 'hideC', on)
  }

  onLoadEquip(): void {
    this.getTransitionAt(0)?.play()
  }
}
