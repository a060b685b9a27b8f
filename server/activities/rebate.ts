/** Counts the yuan that are paid in each phase, and pays them back in vouchers. */
import { ItemId } from '#common/define/Enums'
import type { ActivityRules } from '#server/PlayerActivity'
import { TableFormula } from '#tables/TableFormula'

interface Rebate {
  moneys: Record<number, number>
  /** 1: the vouchers are claimed. */
  flag?: number
}

/** The `sellType` that is paid with real money. */
const REAL_MONEY = 1

export default {
  id: 24,
  createRecord: (): Rebate => ({ moneys: {} }),
  onEvent(activity, { type, count, sellType }) {
    if (type !== 'recharge' || sellType !== REAL_MONEY) return
    const { moneys } = activity.record
    const { phase } = activity.args
    activity.update({ moneys: { ...moneys, [phase]: (moneys[phase] ?? 0) + count } })
  },
  opers: {
    /** The reward can be taken once, for all phases together. */
    getReward(activity) {
      const { moneys, flag } = activity.record
      const formula = TableFormula.compile(activity.args.script)
      const amount = Math.ceil(Object.values(moneys).reduce((sum, yuan) => sum + (formula?.call(yuan) ?? 0), 0))
      return activity.claim({ isReached: amount > 0, isClaimed: flag }, { itemList: [{ id: ItemId.RMB_TICKET, amount }] }, { flag: 1 })
    },
  },
} satisfies ActivityRules<Rebate>
