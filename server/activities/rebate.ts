/** Counts the yuan that are paid in each phase, and pays them back in vouchers. */
import { ActivityId, ItemId } from '#common/define/Enums'
import type { ActivityRules } from '#server/PlayerActivity'
import { TableFormula } from '#tables/TableFormula'

interface Rebate {
  moneys: Record<number, number>
  /** 1: the vouchers are claimed. */
  flag?: number
}

export default {
  id: ActivityId.Rebate,
  createRecord: (): Rebate => ({ moneys: {} }),
  onEvent(activity, { type, count }) {
    if (type !== 'recharge' || count === 0) return
    const { moneys } = activity.record
    const { phase } = activity.args
    activity.update({ flag: 0, moneys: { ...moneys, [phase]: (moneys[phase] ?? 0) + count } })
  },
  opers: {
    /** For all phases together, which then count anew. */
    getReward(activity) {
      const { moneys, flag } = activity.record
      const formula = TableFormula.compile(activity.args.script)
      const amount = Math.ceil(Object.values(moneys).reduce((sum, yuan) => sum + (formula?.call(yuan) ?? 0), 0))
      return activity.claim({ isReached: amount > 0, isClaimed: flag }, { itemList: [{ id: ItemId.RMB_TICKET, amount }] }, { flag: 1, moneys: {} })
    },
  },
} satisfies ActivityRules<Rebate>
