/** The entries of the title screen. */
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { ExpiredTitleInfo, OwnedTitleInfo } from '#models/vo/userRecords'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { TitleTypeData } from '#tables/readers/TitleConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'

/**
 * Joins a title's table row with the player's record of it. Both record types are partial, because
 * a title that was never owned has neither, and an expired one has other fields than an owned one.
 */
export interface ClientTitleInfo extends Partial<OwnedTitleInfo>, Partial<ExpiredTitleInfo> {
  id: number
  typeData: TitleTypeData
  /** Never for one that has expired. */
  isOwned: boolean
  itemTypeData: ItemTypeData | null
  /** null for a title without levels. */
  materialItemTypeData: ItemTypeData | null
}

function entryOf(typeData: TitleTypeData, record: OwnedTitleInfo | ExpiredTitleInfo | undefined, isOwned: boolean): ClientTitleInfo {
  const { id, itemId, materialId } = typeData
  const materialItemTypeData = materialId ? ItemConfig.inst.getTypeData(materialId) : null
  // The record is spread first, so that the fields after it win over its own. Spreading undefined
  // adds nothing, which covers a title without a record.
  return { ...record, id, typeData, isOwned, itemTypeData: ItemConfig.inst.getTypeData(itemId), materialItemTypeData }
}

/** A record without a level has the first one. */
export function currentEntry(typeData: TitleTypeData): ClientTitleInfo {
  const record = GlobalValue.userInfo.titles?.[typeData.id]
  // The defaults go into a copy, and the stored record stays as it is.
  return entryOf(typeData, record && { ...record, lv: record.lv || 1, exp: record.exp ?? 0 }, !!record)
}

const enabledTitles = () => TitleConfig.inst.dicList.filter((row) => row.Enable)

export function currentEntries(): ClientTitleInfo[] {
  // Sort keys in order of weight, the higher number first. The level counts only for titles with
  // more than one, and the negated id puts lower ids in front.
  const keys: ((entry: ClientTitleInfo) => number)[] = [
    (entry) => Number(isWorn(entry)),
    ({ isOwned }) => Number(isOwned),
    ({ lv = 0, typeData }) => (typeData.maxLv > 1 ? lv : 0),
    ({ itemTypeData }) => itemTypeData?.quality ?? 0,
    ({ id }) => -id,
  ]
  // The first key that differs decides, as find(Boolean) skips every 0. If only the ids 3 and 7
  // differ, the result is -7 - -3 = -4, and 3 comes first.
  return enabledTitles()
    .map(currentEntry)
    .sort((a, b) => keys.map((key) => key(b) - key(a)).find(Boolean) ?? 0)
}

export function historyEntries(): ClientTitleInfo[] {
  const history = GlobalValue.userInfo.historyTitles ?? {}
  // Has to precede the sort, which reads the time from the record of each row that is left. The
  // latest title comes first.
  return enabledTitles()
    .filter(({ id }) => history[id])
    .sort((a, b) => history[b.id].time - history[a.id].time)
    .map((row) => entryOf(row, history[row.id], false))
}

export function isWorn({ id }: ClientTitleInfo): boolean {
  return GlobalValue.userInfo.useTitle?.id === id
}

export function expOfLevel(level: number): number {
  return TitleLevelConfig.inst.getTypeData(level)?.nextExp ?? 0
}

export function materialHeld({ typeData: { materialId } }: ClientTitleInfo): number {
  return materialId ? MVCMgr.itemProxy.getCanItemTotalAmount(materialId) : 0
}

export function hasNextLevel({ isOwned, lv = 0, typeData }: ClientTitleInfo): boolean {
  return isOwned && !!typeData.materialId && lv < typeData.maxLv
}

export function canUpgrade(entry: ClientTitleInfo): boolean {
  return hasNextLevel(entry) && materialHeld(entry) > 0
}

/** The material in the bag is enough for the next level. */
export function reachesNextLevel(entry: ClientTitleInfo): boolean {
  const { lv = 1, exp = 0, materialItemTypeData: material } = entry
  // With 60 of 100 experience and 10 for each piece, four pieces are enough: 4 * 10 >= 100 - 60.
  return canUpgrade(entry) && materialHeld(entry) * (material?.exp ?? 0) >= expOfLevel(lv) - exp
}

/** The player's whole material, but no more than is needed for the top level. */
export function materialToUse(entry: ClientTitleInfo): number {
  const { lv = 1, exp = 0, typeData, materialItemTypeData: material } = entry
  // Experience still missing to the top level. At level 1 with 50 experience, a maxLv of 3 and 100
  // per level it is -50 + 100 + 100 = 150. At 40 per piece that makes 3.75, rounded up to 4, so
  // the last piece may give more than is needed. At the top level the result is 0 or less.
  let toMax = -exp
  for (let level = lv; level < typeData.maxLv; level++) toMax += expOfLevel(level)
  return material?.exp ? Math.min(materialHeld(entry), Math.ceil(toMax / material.exp)) : 0
}

export function timeLeftOf({ isOwned, forever, day }: ClientTitleInfo): string {
  if (!isOwned || forever || !day) return ''
  // A day value of 4 shows as 3 days left, and 1 as expiring tomorrow.
  return day > 1 ? `剩余${day - 1}天` : '明天过期'
}
