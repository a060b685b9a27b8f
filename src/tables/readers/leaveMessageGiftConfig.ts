/*
 * Draws gifts by weighted lot without putting them back, then turns the drawn rows into items.
 * `getRandomGifts` works on a filtered copy of the rows, and `drawIndex` picks one position from
 * what is left each time, so the odds are recalculated after every draw.
 */
import { BaseConfig } from '#tables/BaseConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An item that may be offered as the gift for a first win. */
export class leaveMessageGiftTypeData extends rowOf<'leaveMessageGift'>() {}

export class leaveMessageGiftConfig extends BaseConfig<leaveMessageGiftTypeData> {
  declare static readonly inst: leaveMessageGiftConfig
  protected readonly typeDataClass = leaveMessageGiftTypeData

  /** Picked at random by their weights, each at most once. */
  getRandomGifts(count: number): ItemTypeData[] {
    // Without this filter the weights could add up to 0; the remainder in `drawIndex` would then
    // be NaN, no row would match, and `splice(-1, 1)` would take the last one. The copy also keeps
    // `splice` away from `dicList`.
    const left = this.dicList.filter((row) => row.weight > 0)
    const drawn: leaveMessageGiftTypeData[] = []
    while (drawn.length < count && left.length > 0) drawn.push(...left.splice(drawIndex(left), 1))
    // Rows whose item is unknown drop out after the draw, so the result can be shorter than
    // `count`.
    return drawn.map((row) => ItemConfig.inst.getTypeData(row.itemID)).filter((item) => item !== null)
  }
}

function drawIndex(rows: readonly leaveMessageGiftTypeData[]): number {
  // With weights 1 and 3 the lot is 0 to 3: 0 falls to -1 at the first row, while 1 falls to 0
  // there and to -3 at the second, which is taken.
  let lot = Math.floor(100_000_000 * Math.random()) % rows.reduce((total, row) => total + row.weight, 0)
  return rows.findIndex((row) => {
    lot -= row.weight
    return lot < 0
  })
}

registerTable('leaveMessageGift', leaveMessageGiftConfig)
