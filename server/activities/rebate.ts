/** Counts the yuan that are paid in each phase, and pays them back in vouchers. */
import { ActivityId, ItemId } from '#common/define/Enums'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { TableFormula } from '#tables/TableFormula'

interface Rebate {
  moneys: Record<number, number>
  /** 1: the vouchers are claimed. */
  flag?: number
}

/** For all phases together, which then count anew. */
const vouchersOf: RewardOf<Rebate> = ({ args, record: { moneys, flag } }) => {
  const formula = TableFormula.compile(args.script)
  const amount = Math.ceil(Object.values(moneys).reduce((sum, yuan) => sum + (formula?.call(yuan) ?? 0), 0))
  return [{ isReached: amount > 0, isClaimed: flag }, { itemList: [{ id: ItemId.RMB_TICKET, amount }] }, { flag: 1, moneys: {} }]
}

export default {
  id: ActivityId.Rebate,
  createRecord: (): Rebate => ({ moneys: {} }),
  rewards: [() => [1], vouchersOf],
  onEvent(activity, { type, count }) {
    if (type !== 'recharge' || count === 0) return
    const { moneys } = activity.record
    const { phase } = activity.args
    activity.update({ flag: 0, moneys: { ...moneys, [phase]: (moneys[phase] ?? 0) + count } })
  },
  opers: {
    getReward: (activity) => activity.claim(...vouchersOf(activity, 1)),
  },
} satisfies ActivityRules<Rebate>
