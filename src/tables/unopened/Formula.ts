import type { Box } from '#tables/readers/BoxConfig'
import { secondsToWait } from '#tables/readers/BoxConfig'
import { MultiplePayConfig } from '#tables/readers/MultiplePayConfig'

/** Prices that are calculated from single numbers of the tables, without their formula cells. */
export class Formula {
  /** The price of opening the box now: an amount for each step of the waiting time that has begun. */
  static getUnlockSmoney(box: Box): number {
    const { time = 1, smoney = 0 } = MultiplePayConfig.inst.getTypeData(1)?.cost_arg.args ?? {}
    return Math.ceil(secondsToWait(box) / time) * smoney
  }
}
