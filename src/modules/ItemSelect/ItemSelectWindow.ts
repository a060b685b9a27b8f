/*
 * Lets the player pick one prop from a list, for one of two purposes that share the same window.
 * For a room the list comes from the bag, and the choice is sent to the server as the carried
 * prop; for looks it comes from customizableItems, and only a notification with the id goes out.
 * onStartUp decides the purpose, and the handlers of updates check it, because they must not
 * replace the list of looks with the bag. Every change of the selection goes through
 * switchSelected, which keeps the list, the details and the button in step.
 */
import { BagScreen, ItemSubType, RoleType, SELECT_ITEM_ENTRY_TYPE, shopItem } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { getQualityColor } from '#common/qualityColors'
import { StringUtil } from '#common/StringUtil'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { customizableItems } from '#modules/ItemSelect/customizableItems'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ItemPortion } from '#session/handlers/ItemHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ShopConfig } from '#tables/readers/ShopConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { DialogWindow } from '#widgets/features/items/DialogWindow'
import { openGiftBag } from '#widgets/features/items/giftBags'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

export interface ItemSelectOpenParams {
  /** `DaoJu` or `GuiJu`. */
  type?: ItemSubType
  /**
   * Any value but `CUSTOMIZE`, and also none, means that the prop is chosen for a room.
   */
  entryType?: SELECT_ITEM_ENTRY_TYPE
  /** The item to begin with when looks are chosen. */
  selectId?: number
}

const NAME_SIZE = 21

/** Pages of "state": the button that the selected item has. */
enum Offer {
  CARRY,
  TAKE_OFF,
  CONFIRM,
}

function kindName({ itemTypeData }: ItemInfo): string {
  return itemTypeData.subType === ItemSubType.DaoJu ? '道具' : '诡具'
}

/**
 * Finds the current object for an item that may come from an older list or from the room's data.
 * Without `wanted` the search is for an undefined `rid`, which finds nothing as long as each item
 * has one.
 */
function withRid(items: readonly ItemInfo[], wanted: { rid: string } | undefined): ItemInfo | undefined {
  return items.find(({ rid }) => rid === wanted?.rid)
}

/** The player chooses the prop that he takes into a battle, or a prop whose look he wants to change. */
export class ItemSelectWindow extends DialogWindow {
  /** It may lie above a room, which needs no lobby. */
  protected override opensLobby = false
  protected override frameOptions = { showClose: true }

  private itemList!: FuiList
  private itemContainer!: FuiComponent
  private nameTxt!: FuiObject
  private userTxt!: FuiObject
  private descTxt!: FuiObject

  declare private cell: ItemBaseBox
  private type = ItemSubType.DaoJu
  private isForRoom = true
  /**
   * One of the objects that the list shows now, or undefined if there is nothing to select.
   */
  private selected: ItemInfo | undefined = undefined
  /**
   * The carried prop as it was found in the bag. It decides between the buttons for carrying and
   * taking off.
   */
  private takeItemInfo: ItemInfo | undefined = undefined

  protected override initView(): void {
    super.initView()
    this.cell = cellWithoutTips(this.itemContainer)
    this.itemList.onItemClick((box: ItemBox) => this.switchSelected(box.itemInfo ?? undefined))
  }

  override onStartUp({ type = ItemSubType.DaoJu, entryType, selectId }: ItemSelectOpenParams = {}): void {
    this.type = type
    this.isForRoom = entryType !== SELECT_ITEM_ENTRY_TYPE.CUSTOMIZE
    // Otherwise setData would take the selection of the last opening for a wish of the player.
    this.selected = undefined
    selectPage(this, 'titleType', type !== ItemSubType.DaoJu)
    this.windowFrame?.setTitle(UIDefine.ItemSelect, type === ItemSubType.DaoJu ? 'title' : 'title1')
    selectPage(this, 'hideGateway', !this.isForRoom)
    if (this.isForRoom) this.setData()
    else this.setDataForCustomize(selectId)
  }

  override onTouchModalLayer(): void {
    this.closeWindow()
  }

  $ROOM_UPDATE_SELECT_ITEMS({ userID }: { userID: string }): void {
    // The room reports the props of other players too; these don't concern this window.
    if (this.isForRoom && isMe(userID)) this.setData()
  }

  $ITEM_DATA_UPDATE(): void {
    if (!this.isForRoom) return
    const items = this.showBag()
    // Keeps the selection if the prop is still in the bag, else takes the first one.
    // `takeItemInfo` can be an older object afterwards, which does no harm because switchSelected
    // compares it by `rid`.
    this.switchSelected(withRid(items, this.selected) ?? items[0])
  }

  private setData(): void {
    const carried = MVCMgr.roomProxy.getInfoByuserID(GlobalValue.userInfo.userID)?.itemList?.[0]
    const items = this.showBag()
    this.takeItemInfo = withRid(items, carried)
    // The carried prop goes before the player's selection. On opening with nothing carried both
    // are undefined, so the first prop of the bag is selected; on a later update the selection
    // stays.
    const wanted = carried ?? this.selected
    // Nothing is selected if the carried prop is no longer in the bag.
    this.switchSelected(wanted ? withRid(items, wanted) : items[0])
  }

  private setDataForCustomize(selectId: number | undefined): void {
    const items = this.showItems(customizableItems())
    // With the ids 5, 7 and 9, a `selectId` of 7 selects 7, an unknown 8 selects the last one, 9,
    // and none or 0 selects the first one, 5.
    this.switchSelected(selectId ? (items.find(({ id }) => id === selectId) ?? items.at(-1)) : items[0])
  }

  private showBag(): readonly ItemInfo[] {
    return this.showItems(MVCMgr.itemProxy.getItemDatasBySubType([this.type]))
  }

  private showItems(items: readonly ItemInfo[]): readonly ItemInfo[] {
    fillList(this.itemList, 'commui/ItemBox', items, (box: ItemBox, item) => box.initView(item))
    return items
  }

  private switchSelected(item: ItemInfo | undefined): void {
    this.selected = item
    // Compares objects and not ids, so callers have to pass an item from the list that was filled
    // last. It comes before the check for a missing item, so that old marks go away then too.
    for (const box of this.itemList.children as ItemBox[]) box.setSelected(box.itemInfo === item)
    selectPage(this, 'info', !!item)
    if (!item) return
    const { name, quality, subType } = item.itemTypeData
    this.nameTxt.text = StringUtil.toUbbHEX(name, getQualityColor(quality), NAME_SIZE)
    this.userTxt.text = `使用:${GlobalValue.campName[subType === ItemSubType.DaoJu ? RoleType.HUMAN : RoleType.GHOST]}`
    this.descTxt.text = Tagged.of(item.desc)
    this.cell.initView(item)
    const inRoom = item.rid === this.takeItemInfo?.rid ? Offer.TAKE_OFF : Offer.CARRY
    // When looks are chosen, `takeItemInfo` may be left over from a room, so the button doesn't
    // depend on it.
    selectPage(this, 'state', this.isForRoom ? inRoom : Offer.CONFIRM)
  }

  @Click('btnBuy')
  onBuy(): void {
    const goods = ShopConfig.inst.getTypeData(this.type === ItemSubType.DaoJu ? shopItem.daoItemId : shopItem.guiItemId)
    if (goods) openGiftBag(goods)
    else Toasts.show('商店未配置角色诡具/道具礼包')
  }

  @Click('btnCompose')
  onCompose(): void {
    // `selected` can be undefined here, for example with an empty bag. The sub-type still tells
    // the bag which props are meant.
    ModuleMgr.openModule(UIDefine.Bag, true, { type: BagScreen.COMPOSE, itemInfo: this.selected, subType: this.type })
  }

  @Click('takeBtn')
  onTake(): void {
    const item = this.selected
    // The request holds the complete list of carried props. That is why onTakeOff sends an empty
    // one instead of naming the prop to remove.
    if (item) this.setCarriedItems([{ rid: item.rid, amount: 1 }], `成功装备${kindName(item)}:${item.itemTypeData.name}`)
  }

  @Click('cancelBtn')
  onTakeOff(): void {
    const item = this.selected
    if (item) this.setCarriedItems([], `成功卸下${kindName(item)}:${item.itemTypeData.name}`)
  }

  @Click('okBtn')
  onOk(): void {
    if (!this.selected) return
    // Sends the `id` and not the `rid`, because these props come from the table and not from the
    // bag.
    MVCMgr.facade.sendNotification(MainNotes.CUSTOMIZE_ITEM_CHANGED, { id: this.selected.id })
    this.closeWindow()
  }

  private async setCarriedItems(itemList: ItemPortion[], success: string): Promise<void> {
    // The window closes before the server answers, so the callers build the message while the item
    // is still at hand. If the request isn't accepted, the window stays closed and no success is
    // shown.
    ModuleMgr.closeModule(UIDefine.ItemSelect)
    if (await isAccepted(MatchHandler.instance.selectItem(itemList))) Toasts.show(success)
  }
}
