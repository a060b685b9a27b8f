import { ItemId, RoleType } from '#common/define/Enums'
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
import { showPortrait } from '#widgets/features/items/cells'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { selectPage } from '#widgets/selectPage'

export interface SixSquareParams {
  itemInfo: ItemInfo
}

/** How many roles each item asks for, and of which camp. */
const SQUARES: Record<number, { count: number; camp: RoleType }> = {
  [ItemId.SIX_SQUARE]: { count: 6, camp: RoleType.HUMAN },
  [ItemId.FIVE_SQUARE]: { count: 5, camp: RoleType.GHOST },
  [ItemId.FOUR_SQUARE]: { count: 4, camp: RoleType.HUMAN },
  [ItemId.THREE_SQUARE]: { count: 3, camp: RoleType.GHOST },
}
const SLOTS = 6

/** Picks the roles that the equipment from such an item can gain entries for. */
export class SixSquareWindow extends DialogWindow {
  private lstRole!: FuiList
  private slCount!: FuiSlider
  private txtCount!: FuiObject

  declare private _item: ItemInfo
  private readonly _guard = new RequestGuard()
  private _roles: readonly RoleTypeData[] = []
  /** In the order of their slots. */
  private _picked: number[] = []

  protected override initView(): void {
    super.initView()
    this.lstRole.itemRenderer = (index, row: FuiComponent) => {
      const { id, name } = this._roles[index]
      showPortrait(row.getChild('comHead'), id)
      row.getChild('txtName').text = name
      selectPage(row, 'sel', this._picked.includes(id))
    }
    this.lstRole.onItemClick((row: FuiObject) => this._toggle(this._roles[this.lstRole.getChildIndex(row)].id))
    this.slCount.on(FuiEvents.STATUS_CHANGED, this._showCount, this)
  }

  override onStartUp({ itemInfo }: SixSquareParams): void {
    const { count, camp } = SQUARES[itemInfo.id]
    const { allHumanList, allGhostList } = RoleConfig.inst
    this._item = itemInfo
    this._roles = [...(camp === RoleType.HUMAN ? allHumanList : allGhostList)].sort((a, b) => a.id - b.id)
    selectPage(this, 'num', String(count))
    selectPage(this, 'type', camp === RoleType.GHOST)
    this._pick([])
    this.slCount.value = 1
    this.$ITEM_DATA_UPDATE()
  }

  /** Another stack takes the place of one that is used up. */
  $ITEM_DATA_UPDATE(): void {
    const bag = MVCMgr.itemProxy
    const item = bag.getItemInfoByRid(this._item.rid) ?? bag.getFirstItemByItemId(this._item.id)
    if (!item) {
      this.closeWindow()
      return
    }
    const held = bag.getItemTotalAmount(item.id)
    this._item = item
    const value = Math.min(this.slCount.value || 1, held)
    this.slCount.min = held > 1 ? 1 : 0
    this.slCount.max = held
    this.slCount.value = value
    this.slCount.touchable = held > 1
    this._showCount()
  }

  private get _wanted(): number {
    return SQUARES[this._item.id].count
  }

  private _showCount(): void {
    this.txtCount.text = this.slCount.value || 1
  }

  private _toggle(id: number): void {
    if (this._picked.includes(id)) this._pick(this._picked.filter((other) => other !== id))
    else if (this._picked.length < this._wanted) this._pick([...this._picked, id])
    else Toasts.show('可选数量已满，请取消之前选择后再试哦~')
  }

  private _pick(ids: number[]): void {
    this._picked = ids
    this.lstRole.numItems = this._roles.length
    for (let i = 0; i < SLOTS; i++) showPortrait(this.getComponent<FuiComponent>(`comRole${i}`).getChild('comHead'), ids[i])
  }

  @Click('btnUse')
  onUse(): void {
    const ids = [...this._picked].sort((a, b) => a - b)
    if (ids.length < this._wanted) Toasts.show(`需要先选中${this._wanted}位角色喔`)
    else this._guard.run(() => ItemHandler.instance.costItem(this._item.rid, Number(this.txtCount.text), null, null, ids))
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.closeWindow()
  }
}
