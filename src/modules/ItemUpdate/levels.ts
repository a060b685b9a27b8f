import type { ItemInfo } from '#models/vo/ItemInfo'
import type { EquipLeveUp } from '#session/handlers/ItemHandler'
import { EquipLevelUpExpConfig } from '#tables/readers/EquipLevelUpExpConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

/** How long the bar takes to fill for a whole level. */
const LEVEL_MS = 500

export function expToNextLevel({ subType, level }: ItemTypeData): number {
  return EquipLevelUpExpConfig.inst.getLvUpExp(subType, level)
}

export function nextLevelOf({ nextID }: ItemTypeData): ItemTypeData | null {
  return nextID ? ItemConfig.inst.getTypeData(nextID) : null
}

/** Level and experience that a piece would have with the chosen materials. */
export interface Preview {
  row: ItemTypeData
  levelsGained: number
  exp: number
  /** The experience that the level takes; 0 on the last level. */
  max: number
  full: boolean
}

export function previewOf(item: ItemInfo, materials: readonly ItemInfo[]): Preview {
  let row = item.itemTypeData
  let exp = materials.reduce((sum, { itemTypeData, feedExp }) => sum + itemTypeData.exp + feedExp, item.feedExp)
  let levelsGained = 0
  for (let next = nextLevelOf(row); next; next = nextLevelOf(row)) {
    const max = expToNextLevel(row)
    if (exp < max) return { row, levelsGained, exp, max, full: false }
    exp -= max
    row = next
    levelsGained++
  }
  return { row, levelsGained, exp: 0, max: 0, full: true }
}

/** One movement of the experience bar. */
export interface Segment {
  from: number
  to: number
  max: number
  ms: number
  level: number
}

export function segmentsOf({ oldItemID, oldFeedExp, newLevel, newFeedExp }: EquipLeveUp): Segment[] {
  const segments: Segment[] = []
  for (let row = ItemConfig.inst.getTypeData(oldItemID); row && row.level <= newLevel; row = nextLevelOf(row)) {
    const max = expToNextLevel(row)
    const from = segments.length === 0 ? oldFeedExp : 0
    const to = row.level < newLevel ? max : newFeedExp
    if (max > 0) segments.push({ from, to, max, ms: ((to - from) / max) * LEVEL_MS, level: row.level })
  }
  return segments
}
