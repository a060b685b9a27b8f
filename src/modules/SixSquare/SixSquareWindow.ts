/*
 * Lets the player pick a fixed number of roles from one camp and then use an item on them, several
 * at a time if he holds several. The item's id decides the camp and the number. A tap on a row
 * goes through toggle to pick, which redraws both the list and the slots from "picked". The slider
 * sets the amount, and the label next to it is what onUse reads. Item updates keep the range and
 * the stack in step with the bag, and close the window when nothing usable is left.
 */
import { FixType, ItemId, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiSlider } from '#platform/ui/FuiSlider'
import { ItemHandler } from '#session/handlers/ItemHandler'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { showPortrait } from '#widgets/features/roles/roleLooks'
import { selectPage } from '#widgets/selectPage'

export interface SixSquareParams {
  itemInfo: ItemInfo
}

/** How many roles the player has to pick for each item, and of which camp. */
const ROLES_TO_PICK: Record<number, { count: number; camp: RoleType }> = {
  [ItemId.SIX_SQUARE]: { count: 6, camp: RoleType.HUMAN },
  [ItemId.FIVE_SQUARE]: { count: 5, camp: RoleType.GHOST },
  [ItemId.FOUR_SQUARE]: { count: 4, camp: RoleType.HUMAN },
  [ItemId.THREE_SQUARE]: { count: 3, camp: RoleType.GHOST },
}
/**
 * The slots that the page has, whichever item is used. An item for fewer roles leaves the rest
 * empty.
 */
const SLOT_COUNT = 6

/** As large as the place that the package gives it. */
function showFace(place: FuiComponent, roleID: number | undefined): void {
  showPortrait(place.getChild('comHead'), roleID).setFixed(FixType.SHOW_ALL)
}

/** The player picks roles; the equipment that the item gives can get entries for them. */
export class SixSquareWindow extends DialogWindow {
  private lstRole!: FuiList
  private slCount!: FuiSlider
  private txtCount!: FuiObject

  /**
   * onStartUp has to store the item before it calls $ITEM_DATA_UPDATE, which looks for the stack
   * by its id and rid.
   */
  declare private item: ItemInfo
  private roles: readonly RoleTypeData[] = []
  /** In the order of their slots. */
  private picked: number[] = []

  protected override initView(): void {
    super.initView()
    this.lstRole.itemRenderer = (index, row: FuiComponent) => {
      const { id, name } = this.roles[index]
      showFace(row, id)
      const label = row.findChild('txtName')
      if (label) label.text = name
      selectPage(row, 'sel', this.picked.includes(id))
    }
    this.lstRole.onItemClick((row: FuiObject) => this.toggle(this.roles[this.lstRole.getChildIndex(row)].id))
    this.slCount.wholeNumbers = true
    this.slCount.on(FuiEvents.STATUS_CHANGED, this.showCount, this)
  }

  override onStartUp({ itemInfo }: SixSquareParams): void {
    // The item must be one of the four in the table; there is no default for another id.
    const { count, camp } = ROLES_TO_PICK[itemInfo.id]
    const { allHumanList, allGhostList } = RoleConfig.inst
    this.item = itemInfo
    // sort works in place, so it gets a copy and the lists of RoleConfig keep their order.
    this.roles = [...(camp === RoleType.HUMAN ? allHumanList : allGhostList)].sort((a, b) => a.id - b.id)
    selectPage(this, 'num', String(count))
    selectPage(this, 'type', camp === RoleType.GHOST)
    // Comes after "roles" is set, because pick takes the number of rows from it. It also clears
    // what was picked before.
    this.pick([])
    this.slCount.value = 1
    this.$ITEM_DATA_UPDATE()
  }

  /** When a stack is used up, the window goes on with another one. */
  $ITEM_DATA_UPDATE(): void {
    const bag = MVCMgr.itemProxy
    const stacks = bag.getUsableItemList(this.item.id)
    const item = stacks.find(({ rid }) => rid === this.item.rid) ?? stacks[0]
    if (!item) {
      this.closeWindow()
      return
    }
    const held = bag.getCanItemTotalAmount(item.id)
    this.item = item
    // Worked out before the range changes, so that the player's amount is kept where possible: 5
    // chosen with 3 left becomes 3.
    const value = Math.min(this.slCount.value || 1, held)
    // With a single item the range is 0 to 1, which puts the handle at the full end instead of in
    // a range without length. The slider is locked then, so 0 can't be chosen.
    this.slCount.min = held > 1 ? 1 : 0
    this.slCount.max = held
    this.slCount.value = value
    this.slCount.touchable = held > 1
    this.showCount()
  }

  private get requiredCount(): number {
    return ROLES_TO_PICK[this.item.id].count
  }

  private showCount(): void {
    this.txtCount.text = this.slCount.value || 1
  }

  private toggle(id: number): void {
    // Taking out a role moves the later ones up a slot: 7, 3, 9 without 3 becomes 7, 9.
    if (this.picked.includes(id)) this.pick(this.picked.filter((other) => other !== id))
    else if (this.picked.length < this.requiredCount) this.pick([...this.picked, id])
    else Toasts.show('可选数量已满，请取消之前选择后再试哦~')
  }

  private pick(ids: number[]): void {
    this.picked = ids
    // "picked" is stored first, because the renderer reads it for the mark on each row.
    this.lstRole.numItems = this.roles.length
    // Runs over the empty slots too. With two roles picked, slots 2 to 5 get undefined and lose
    // the face they had.
    for (let i = 0; i < SLOT_COUNT; i++) showFace(this.getComponent(`comRole${i}`), ids[i])
  }

  @Click('btnUse')
  onUse(): void {
    // The request carries the ids in ascending order. The copy leaves the slots in the order of
    // picking.
    const ids = [...this.picked].sort((a, b) => a - b)
    if (ids.length < this.requiredCount) Toasts.show(`需要先选中${this.requiredCount}位角色喔`)
    else void this.guarded(`use ${this.item.id}`, () => ItemHandler.instance.costItem(this.item.rid, Number(this.txtCount.text), null, null, ids))
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
