import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An entry of the wall of thanks. The first row, "config", has the number of phases and the activity of the likes in `args`. */
export class ThanksTypeData extends rowOf<'thanks'>() {
  /** The entry's bit in the player's likes of that phase, from 1. */
  bit!: number
  args!: { phase: number; activityID: number } | null
}

export class ThanksConfig extends BaseConfig<ThanksTypeData> {
  declare static readonly inst: ThanksConfig
  protected readonly typeDataClass = ThanksTypeData
}

registerTable('thanks', ThanksConfig)
