import type { ItemType } from '#common/define/Enums'
import { ItemFilterType, ItemId, SortType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { EquipModel } from '#models/EquipModel'
import { routeItem } from '#models/itemUse/routeItem'
import type { ItemRecord } from '#models/vo/ItemInfo'
import { ItemInfo } from '#models/vo/ItemInfo'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { tableHooks } from '#tables/tableHooks'

export interface ItemFilter {
  filter: ItemFilterType
  /** Role, type or sub-type; filters for any role take none. */
  data?: number | string
}

/** The condition for each filter. */
const conditions: Partial<Record<ItemFilterType, (data: number) => (item: ItemInfo) => boolean>> = {
  [ItemFilterType.ROLE]: (role) => (item) => item.itemTypeData.owner === role,
  [ItemFilterType.TYPE]: (type) => (item) => item.itemTypeData.type === type,
  [ItemFilterType.SUBTYPE]: (subType) => (item) => item.itemTypeData.subType === subType,
  [ItemFilterType.EUIPPED]: () => isIn(EquipModel.inst.getEquippedRidList()),
  [ItemFilterType.UN_EQUIP]: () => isNotIn(EquipModel.inst.getEquippedRidList()),
  [ItemFilterType.EUIPPED_ON_ROLE]: (role) => isIn(EquipModel.inst.getEquippedRidListByRoleID(role)),
  [ItemFilterType.UN_EQUIP_ON_ROLE]: (role) => isNotIn(EquipModel.inst.getEquippedRidListByRoleID(role)),
}

/** The ids of an item's levels follow each other in the table. This is the number of levels. */
const CUSTOMIZE_LEVELS = 9

/** The player's bag: new things first, then by id. */
export class ItemProxy extends BaseProxy {
  static override readonly NAME = 'ItemProxy'

  private readonly _itemList: ItemInfo[] = []
  private _itemResUrl = ''
  /** How often each gift was opened. */
  private itemGiftDic: Record<number, number> = {}

  override onRegister(): void {
    tableHooks.items = this
  }

  // --- updates by the server

  /** Takes the whole bag. */
  init(list: readonly ItemRecord[]): void {
    this._itemList.length = 0
    for (const record of list ?? []) this.onAddItem(record, true)
    this.sortList()
    this.sendNotification(MainNotes.ITEM_DATA_UPDATE)
  }

  /** Called after a reconnect. */
  updateItemInfoList(userData: { packData?: readonly ItemRecord[] } | null | undefined): void {
    if (userData?.packData) this.init(userData.packData)
  }

  updateItem(list: readonly ItemRecord[]): void {
    for (const record of list) {
      if (record.amount <= 0) this.onRemoveItem(record)
      else if (this.getItemInfoByRid(record.rid)) this.onUpdateItem(record)
      else this.onAddItem(record)
    }
    this.sendNotification(MainNotes.ITEM_DATA_UPDATE)
  }

  onAddItem(record: ItemRecord, initial = false): void {
    const item = new ItemInfo()
    item.initData(record)
    this.setItemTypeData(item)
    if (!item.hasTypeData) {
      console.error(`item.csv表中无id: ${item.id} 数据, 不新增该物品`)
      return
    }
    if (!initial) item.isNew = true
    this._itemList.push(item)
    if (!initial) this.sortList()
    this.handleTitleMaterialAdded(item)
  }

  onRemoveItem({ rid }: { rid: string }): void {
    const index = this.getIndexByRid(rid)
    if (index >= 0) this._itemList.splice(index, 1)
  }

  onUpdateItem({ rid, id, amount, amountChange = 0, misc }: ItemRecord): void {
    const item = this.getItemInfoByRid(rid)
    if (!item) return
    Object.assign(item, { amount, amountChange })
    if (Number(id) !== item.id) {
      item.id = Number(id)
      this.setItemTypeData(item)
    }
    if (misc) {
      item.misc = {
        ...item.misc,
        feedExp: misc.feedExp ?? item.misc?.feedExp,
        entryInfo: misc.entryInfo || item.misc?.entryInfo,
        entryRoleGroup: misc.entryRoleGroup || item.misc?.entryRoleGroup,
      }
    }
    if (amountChange > 0) this.handleTitleMaterialAdded(item)
  }

  setItemTypeData(item: ItemInfo): void {
    item.itemTypeData = ItemConfig.getInstance().getTypeData(item.id)
    if (!item.hasTypeData) console.error(`item.csv表中无id: ${item.id} 数据`)
  }

  sortList(): void {
    this._itemList.sort((a, b) => Number(!!b.isNew) - Number(!!a.isNew) || a.id - b.id)
  }

  /** For material of a title: the hint about it may be shown again. */
  handleTitleMaterialAdded({ itemTypeData }: ItemInfo): void {
    const id = itemTypeData.refTitleId
    const title = id ? GlobalValue.userInfo?.titles?.[id] : undefined
    if (title) this.sendNotification(MainNotes.USER_TITLE_UPDATE, Object.assign(title, { id, isReadMaterialTip: false }))
  }

  /** Called when the player has seen the bag. */
  clearNewFlag(): void {
    for (const item of this._itemList) item.isNew = false
    this.sortList()
  }

  initItemGiftLogData(map: Record<number, { openCnt?: number }> | null | undefined): void {
    this.itemGiftDic = {}
    if (!map) return
    for (const [id, { openCnt = 0 }] of Object.entries(map)) this.itemGiftDic[Number(id)] = openCnt
    this.sendNotification(MainNotes.ITEM_DATA_UPDATE)
  }

  updateItemGiftLogData({ itemId, openCnt = 0 }: { itemId: number; openCnt?: number }): void {
    this.itemGiftDic[itemId] = openCnt
    this.sendNotification(MainNotes.ITEM_DATA_UPDATE)
  }

  getItemGiftCnt(id: number): number {
    return this.itemGiftDic[id] ?? 0
  }

  // --- single items

  /** The stored list itself. Copy it before you sort or change it. */
  get itemList(): ItemInfo[] {
    return this._itemList
  }

  getIndexByRid(rid: string): number {
    return this._itemList.findIndex((item) => item.rid === rid)
  }

  getItemInfoByRid(rid: string): ItemInfo | undefined {
    return this._itemList.find((item) => item.rid === rid)
  }

  /** The entry that is to be used first. */
  getFirstItemByItemId(id: number | string): ItemInfo | undefined {
    return this.getUsableItemList(id)[0]
  }

  get hasRenameCard(): boolean {
    return !!this.getFirstItemByItemId(ItemId.RENAME_CARD)
  }

  // --- amounts

  /** Counts expired items too. `getCanItemTotalAmount` tells what the player can spend. */
  getItemTotalAmount(id: number | string): number {
    return sumAmounts(this.getItemListByItemId(id))
  }

  /** Without items that have expired. */
  getCanItemTotalAmount(id: number | string): number {
    return sumAmounts(this.getUsableItemList(id))
  }

  /** Whether the player has a customization item of any level; `firstID` is the id of the first level. */
  getCustomizeItem(firstID: number | string): boolean {
    const id = Number(firstID)
    return this._itemList.some((item) => item.id >= id && item.id < id + CUSTOMIZE_LEVELS && isUsable(item))
  }

  /** Whether the player has the pieces that a customization is made of. One without an amount can't be made. */
  hasPiecesFor({ materialId, materialRequire }: BaseCustomizeTypeData): boolean {
    return !!materialId && !!materialRequire && this.getCanItemTotalAmount(materialId) >= materialRequire
  }

  /** Whether the player has a customization's pieces or its item. */
  canMakeCustomize(row: BaseCustomizeTypeData): boolean {
    return this.hasPiecesFor(row) || this.getCustomizeItem(row.id)
  }

  /** Number of cards with which the role can be tried. */
  getTykAmount(roleID: number): number {
    return ItemConfig.getInstance()
      .getTykListByRoleId(roleID)
      .reduce((sum, row) => sum + this.getCanItemTotalAmount(row.id), 0)
  }

  // --- lists, in the order of the bag

  getItemListByItemId(id: number | string): ItemInfo[] {
    return this._itemList.filter((item) => item.id === Number(id))
  }

  /** Without what has expired, in the order in which it is to be used: the smallest amount first, and of equal ones the oldest. */
  getUsableItemList(id: number | string): ItemInfo[] {
    return this.getItemListByItemId(id)
      .filter(isUsable)
      .sort((a, b) => a.amount - b.amount || Number(a.rid) - Number(b.rid))
  }

  getItemDatasByType(type: ItemType): ItemInfo[] {
    return this.getItemListByFilter([{ filter: ItemFilterType.TYPE, data: type }])
  }

  /** Without what has expired. Sorted by quality and then by id. With `sort` 0 in the order of the bag. */
  getItemDatasBySubType(subTypes: readonly number[], sort: SortType | 0 = SortType.DESCENDING): ItemInfo[] {
    const list = this._itemList.filter((item) => subTypes.includes(item.itemTypeData.subType) && !item.expried)
    if (sort !== SortType.DESCENDING && sort !== SortType.INCREASE) return list
    const direction = sort === SortType.INCREASE ? 1 : -1
    const quality = (item: ItemInfo) => item.itemTypeData.quality || 0
    return list.sort((a, b) => direction * (quality(a) - quality(b)) || a.id - b.id)
  }

  getItemDatasByPageType(pageType: number): ItemInfo[] {
    return this._itemList.filter((item) => item.itemTypeData.pageType === Number(pageType))
  }

  getItemDatasByRoleID(roleID: number): ItemInfo[] {
    return this.getItemListByFilter([{ filter: ItemFilterType.ROLE, data: roleID }])
  }

  getItemListByFilter(filters: readonly ItemFilter[]): ItemInfo[] {
    return filters.reduce((list, one) => list.filter(conditionOf(one)), [...this._itemList])
  }

  // --- these remove the other items from the given list

  filterByRole(roleID: number, list: ItemInfo[]): ItemInfo[] {
    return filterInPlace(list, conditionOf({ filter: ItemFilterType.ROLE, data: roleID }))
  }

  filterByType(type: ItemType, list: ItemInfo[]): ItemInfo[] {
    return filterInPlace(list, conditionOf({ filter: ItemFilterType.TYPE, data: type }))
  }

  filterBySubType(subType: number, list: ItemInfo[]): ItemInfo[] {
    return filterInPlace(list, conditionOf({ filter: ItemFilterType.SUBTYPE, data: subType }))
  }

  // --- these leave out items that the player has chosen for a room in which he still has a seat

  /** A match takes only one of an entry, so the player can still use the others. */
  pauseRoomfilterItem(list: ItemInfo[]): ItemInfo[] {
    const member = pausedMember()
    if (!member) return list
    const isFree = isNotIn(member.itemRidList)
    return list.filter((item) => item.amount > 1 || isFree(item))
  }

  pauseRoomfilterEquip(list: ItemInfo[]): ItemInfo[] {
    const member = pausedMember()
    return member ? list.filter(isNotIn(EquipModel.inst.getEquippedRidListByRoleID(member.roleID))) : list
  }

  // --- using

  /** What happens depends on the item: it is used at once or after a question, or a screen opens. Changes of the bag come as pushes. */
  async useItem(item: ItemInfo | null | undefined): Promise<void> {
    if (item && this.checkUsable(item)) await routeItem(item)
  }

  /** false for an item without a row, which an update may have brought. */
  checkUsable(item: ItemInfo): boolean {
    return item.hasTypeData
  }

  // --- screens

  /** Creates an empty item for reward lists, which can't import `ItemInfo`. It isn't added to the bag. */
  newItemInfo(): ItemInfo {
    return new ItemInfo()
  }

  /** Address of the cell that shows an item. */
  get itemResUrl(): string {
    if (!this._itemResUrl) {
      this._itemResUrl = FuiPackage.itemUrl(UIDefine.commui, 'ItemBox')
      console.log(` commui -> ItemBox: ${this._itemResUrl}`)
    }
    return this._itemResUrl
  }
}

function conditionOf({ filter, data }: ItemFilter): (item: ItemInfo) => boolean {
  return conditions[filter]?.(Number(data)) ?? (() => true)
}

function isIn(rids: readonly string[]): (item: ItemInfo) => boolean {
  const set = new Set(rids)
  return (item) => set.has(item.rid)
}

function isNotIn(rids: readonly string[]): (item: ItemInfo) => boolean {
  const set = new Set(rids)
  return (item) => !set.has(item.rid)
}

function filterInPlace(list: ItemInfo[], isWanted: (item: ItemInfo) => boolean): ItemInfo[] {
  const kept = list.filter(isWanted)
  list.splice(0, list.length, ...kept)
  return list
}

function isUsable({ expried, amount }: ItemInfo): boolean {
  return !expried && amount > 0
}

function sumAmounts(list: readonly ItemInfo[]): number {
  return list.reduce((sum, item) => sum + item.amount, 0)
}

function pausedMember() {
  return MVCMgr.roomProxy?.pauseRoom ? MVCMgr.roomProxy.getInfoByuserID(GlobalValue.userInfo.userID) : undefined
}

MVCMgr.enter('itemProxy', ItemProxy)
