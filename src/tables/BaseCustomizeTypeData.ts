import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { rowOf } from '#tables/rowOf'

/** One of the looks that players can choose for something in the game. The table "customize" lists the kinds of them. */
export class BaseCustomizeTypeData extends rowOf<'reviveFx'>() {
  /** The item that stands for it. */
  itemId!: number
  /** Pieces that it can be made of, and how many it takes. Without a number it can't be made. */
  materialId!: number
  materialRequire!: number
  /** 1: everybody has it. */
  default!: number
  /** 0: on no list. */
  isShow!: number | undefined
  /** The screen on which the entry can be obtained. */
  go2GetArgs!: { module?: string; shop?: number; activity?: number; params?: object } | null

  get itemTypeData(): ItemTypeData | null {
    return this.itemId ? ItemConfig.inst.getTypeData(this.itemId) : null
  }

  get materialTypeData(): ItemTypeData | null {
    return this.materialId ? ItemConfig.inst.getTypeData(this.materialId) : null
  }

  get quality(): number {
    return this.itemTypeData?.quality ?? 0
  }
}
