import { DateUtil } from '#common/DateUtil'
import { EquipModel } from '#models/EquipModel'
import { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemEntryGroupConfig } from '#tables/readers/ItemEntryGroupConfig'

/** An extra property that an item has for one role. */
export type ItemEntry = readonly [roleID: number, entryID: number]

/** A price in one of the currencies. */
export type Price = Partial<Record<'money' | 'smoney' | 'emoney', number>>

/** What one item has that others of its kind lack. */
export interface ItemMisc {
  feedExp?: number
  /** By level. */
  entryInfo?: Record<number, ItemEntry[]>
  /** Roles that the item can have entries for. */
  entryRoleGroup?: number[]
  couponsPrice?: Price
}

/** An item as the server sends it. */
export interface ItemRecord {
  rid: string
  id: number | string
  amount: number
  amountChange?: number
  misc?: ItemMisc
  /** s; 0 or none: for ever. */
  endTime?: number
}

const NO_ROW = new ItemTypeData()

/** Something that the player owns, or an entry of a list of rewards. */
export class ItemInfo {
  /** The server's id of this very item. */
  rid = ''
  id = 0
  amount = 0
  /** The amount that the last record of the server has added. */
  amountChange = 0
  misc: ItemMisc | undefined
  /** s; 0 or none: for ever. */
  endTime: number | undefined
  /** Arrived since the player last looked into the bag. */
  isNew: boolean | undefined

  // --- of a reward
  name = ''
  /** See `RewardType`. */
  type = 0
  forever = 0
  frameType = 0
  frameID = 0
  titleID = 0
  giftID = 0
  roleID = 0
  skinID = 0
  qualityLight = 0
  foreverLight = 0
  order = 9999
  gift: unknown

  private typeData: ItemTypeData | null | undefined
  private _closeList: number[] | undefined

  /** An empty row while the item has none. */
  get itemTypeData(): ItemTypeData {
    return this.typeData ?? NO_ROW
  }

  set itemTypeData(row: ItemTypeData | null | undefined) {
    this.typeData = row
    this._closeList = undefined
  }

  get hasTypeData(): boolean {
    return !!this.typeData
  }

  /** The caller sets the table row. */
  initData({ rid, id, amount, amountChange = 0, misc, endTime }: ItemRecord): void {
    Object.assign(this, { rid, id: Number(id), amount, amountChange, misc, endTime })
  }

  get feedExp(): number {
    return this.misc?.feedExp ?? 0
  }

  /** The first bonus that it gives. */
  get divDescId(): number | undefined {
    return this.itemTypeData.divDesc?.descList[0]?.id
  }

  // --- entries: extra properties for some roles

  get entryInfo(): Record<number, ItemEntry[]> {
    return this.misc?.entryInfo ?? {}
  }

  getEntryListByLevel(level: number): ItemEntry[] {
    return this.entryInfo[level] ?? []
  }

  get entryIDs(): number[] {
    return this.entries.map(([, entryID]) => entryID).filter(Boolean)
  }

  get entryRoleIDs(): number[] {
    return this.entries.map(([roleID]) => roleID).filter(Boolean)
  }

  private get entries(): ItemEntry[] {
    return Object.values(this.entryInfo).flat()
  }

  get closeList(): number[] {
    const group = this.itemTypeData.entryGroupId
    this._closeList ??= (group && ItemEntryGroupConfig.getInstance().getTypeData(group)?.closeList) || []
    return this._closeList
  }

  /** The item's own roles, then those of `closeList`. */
  get entryRoles(): number[] {
    const roles = this.misc?.entryRoleGroup
    return roles ? [...new Set([...roles, ...this.closeList])] : []
  }

  // --- coupons

  get couponsPrice(): number {
    return this.getCouponsPrice(this.misc?.couponsPrice) || this.itemTypeData.showCouponsPrice
  }

  getCouponsPrice(price: Price | null | undefined): number {
    return Number(price?.money ?? price?.smoney ?? price?.emoney) || 0
  }

  get desc(): string {
    const price = this.misc?.couponsPrice
    const { desc } = this.itemTypeData
    return price ? desc.replaceAll('{couponsPrice}', String(this.getCouponsPrice(price))) : desc
  }

  // --- state

  /** 1: on some role. */
  get hasEquip(): number {
    return EquipModel.inst.getEquippedRidList().includes(this.rid) ? 1 : 0
  }

  get expried(): boolean {
    return !!this.endTime && DateUtil.secondsLeft(this.endTime) <= 0
  }

  /** The last whole day on which it is valid, by the player's calendar. */
  get expiredTimeStr(): string {
    if (!this.endTime) return ''
    return DateUtil.millisecondsToDate(DateUtil.dayBefore(new Date(this.endTime * 1000)).getTime(), 'yyyy.MM.dd')
  }
}
