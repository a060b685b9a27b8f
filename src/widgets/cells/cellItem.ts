/** The data that cells and tips can show. */
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

/** An item of the player or of a reward, a bare row of the table, or nothing. */
export type CellData = ItemInfo | ItemTypeData | null | undefined

export function itemIn(data: CellData): ItemInfo | null {
  return data && 'itemTypeData' in data ? data : null
}

export function rowIn(data: CellData): ItemTypeData | null {
  if (!data || !('itemTypeData' in data)) return data ?? null
  return data.hasTypeData === false ? null : data.itemTypeData
}
