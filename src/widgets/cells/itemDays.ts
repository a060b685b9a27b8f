/** Calculates for how many days an item works, and how many are left. A day that has begun counts as a whole one. */
import { DateUtil } from '#common/DateUtil'
import { DAY_MS } from '#common/durations'
import { ServerTime } from '#common/ServerTime'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { ItemTypeData } from '#tables/readers/ItemConfig'

function daysUntil(tableDate: string): number {
  const days = Math.ceil((DateUtil.configToMillisecond(tableDate) - ServerTime.instance.getServerDateValue()) / DAY_MS)
  return Math.max(0, days) || 0
}

/** For how many days the item works after it is used; 0: no limit. */
export function calculateDay(row: ItemTypeData | null): number {
  const grants = row?.exData
  const entry: { day?: number; date?: string } | undefined = (grants?.customizeList ?? grants?.roleList ?? grants?.skinList)?.[0]
  return grants?.day || entry?.day || (entry?.date ? daysUntil(entry.date) : 0)
}

/** Days until the player's item expires; -1: it has no limit, or has already expired. */
export function calculateExpired(item: ItemInfo): number {
  const { vanishDay, vanishDate } = item.itemTypeData.misc ?? {}
  return (vanishDate && daysUntil(vanishDate)) || (vanishDay && item.endTime && DateUtil.daysLeft(item.endTime)) || -1
}
