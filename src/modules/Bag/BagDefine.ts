import type { BagScreen } from '#common/define/Enums'
import { ItemPageType, ItemQuality, ItemSubType, ItemType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { EquipModel } from '#models/EquipModel'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

export interface ComposeParams {
  /** Goes into the first slot. */
  itemInfo?: ItemInfo
  /** Chooses the tab. */
  subType?: number
}

export interface BagOpenParams extends ComposeParams {
  type?: BagScreen
  gotoPage?: number
  /** The entry to select: by its record, else by its item, else the lowest of these sub-types. */
  itemRID?: string
  itemID?: number
  subTypes?: readonly number[]
  /** Also opens the compose window, for the first of `subTypes`. */
  openCompose?: boolean
}

export const TAB_NAME_DIC: Record<number, string | undefined> = { 1: '全部', 2: '五行者', 3: '审判者', 4: '其他' }

const PAGE_TYPES: Record<number, ItemPageType | undefined> = { 2: ItemPageType.FiveEle, 3: ItemPageType.Judge, 4: ItemPageType.Other }

/** New entries first, then those of better quality, then those that no role wears. */
export function entriesOfPage(page: number): ItemInfo[] {
  const bag = MVCMgr.itemProxy
  const pageType = PAGE_TYPES[page]
  const worn = new Set(EquipModel.inst.getEquippedRidList())
  const entries = bag.pauseRoomfilterItem(pageType ? bag.getItemDatasByPageType(pageType) : [...bag.itemList])
  return entries.sort(
    (a, b) =>
      Number(!!b.isNew) - Number(!!a.isNew) ||
      (b.itemTypeData.quality || 0) - (a.itemTypeData.quality || 0) ||
      Number(worn.has(a.rid)) - Number(worn.has(b.rid)) ||
      a.id - b.id,
  )
}

/** Pages of "op": which buttons an entry has. The first ones are also the types of items. */
export enum Actions {
  USE = 1,
  UPGRADE,
  COMPOSE,
  EXPIRED,
  EXCHANGE,
}

export function isPiece({ subType }: ItemTypeData): boolean {
  return subType === ItemSubType.RolePiece || subType === ItemSubType.SkinPiece
}

export function actionsOf({ itemTypeData: row, expried }: ItemInfo): number {
  if (expried) return Actions.EXPIRED
  if (isPiece(row)) return Actions.EXCHANGE
  const isTooGood = row.type === ItemType.BATTLE && row.quality > ItemQuality.Green
  const isAtTop = (row.daoAndShuFive || row.guiAndShuJudge) && row.quality === ItemQuality.Orange
  return isTooGood || isAtTop || row.equipUpgradeCard ? Actions.USE : row.type
}
