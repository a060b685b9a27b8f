import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A present that players send each other. */
export class GiftTypeData extends rowOf<'gift'>() {
  /** The item that it is in the bag. */
  itemID!: number
  /** What the receiver gains, and the sender. */
  charm!: number
  heroism!: number
  fxRes!: string
}

export class GiftConfig extends BaseConfig<GiftTypeData> {
  declare static readonly inst: GiftConfig
  protected readonly typeDataClass = GiftTypeData

  getDataByGiftId(giftId: number | string): GiftTypeData | null {
    return this.getTypeData(giftId, false)
  }

  getDataByItemId(itemId: number | string): GiftTypeData | null {
    return this.dicList.find((row) => row.itemID === Number(itemId)) ?? null
  }

  /** Sounds that a new gift interrupts. */
  get musicIdList(): number[] {
    return this.dicList.map((row) => row.musicID).filter(Boolean)
  }
}

registerTable('gift', GiftConfig)
