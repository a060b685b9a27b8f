/** Two packs for emoney, each with a limit. */
import { ActivityId } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { isOwnedForEver } from '#server/belongings'
import type { ActivityRules } from '#server/PlayerActivity'
import { entryOf } from '#server/PlayerActivity'

interface Packs {
  /** Counts by limit type and pack. */
  buyLimit: Record<number, Record<number, number> | undefined>
}

/**
 * Both activities follow the same rules and differ only in their id and in the `args` that go with
 * it. Here `args` is itself the list of packs.
 */
const packs = (id: number): ActivityRules<Packs> => ({
  id,
  createRecord: () => ({ buyLimit: {} }),
  opers: {
    buy(activity, { buyID = 0 }) {
      const pack = entryOf<Body>(activity.args, buyID)
      if (!pack) return refuse('该礼包不存在')
      const { buyLimit } = activity.record
      // A pack that was never bought has no entry, and perhaps no group for its limit type either.
      // With a limit of 2, counts of 0 and 1 pass and 2 is refused.
      const bought = buyLimit[pack.limitType]?.[buyID] ?? 0
      if (bought >= pack.limitTimes) return refuse('已达到购买上限')
      const roles: Body[] = pack.bonus.roleList ?? []
      // Refuses only if every role in the pack is already owned for ever. The length is tested
      // first because `every` is true for an empty list, which would block packs without roles.
      if (roles.length > 0 && roles.every(({ id }) => isOwnedForEver(activity.player.userInfo.roleData[id]))) return refuse('你已拥有该奖品')
      return activity.sell('emoney', pack.costValue, pack.bonus, {
        buyLimit: { ...buyLimit, [pack.limitType]: { ...buyLimit[pack.limitType], [buyID]: bought + 1 } },
      })
    },
  },
})

export default [packs(ActivityId.TrialPacks), packs(ActivityId.AdvancedGifts)]
