/** Each day the player gets a reward for his best grade in the free mode, without claiming it. */
import { ActivityId, GameModeID } from '#common/define/Enums'
import { give } from '#server/belongings'
import type { ActivityRules } from '#server/PlayerActivity'
import { rows } from '#server/tables'

export default {
  id: ActivityId.GradePay,
  createRecord: ({ isSeasoned }) => ({ total: isSeasoned ? 386 : 0 }),
  newDay(activity) {
    const { player, args, game } = activity
    const { humanStar = 0, ghostStar = 0 } = player.userInfo.modeData[GameModeID.free] ?? {}
    const grade = rows('star_2').find(({ rang }) => Math.max(humanStar, ghostStar) <= rang[1])
    const emoney = args.emoney[Number(grade?.id) - args.startID]
    if (!emoney) return
    give(player, { emoney }, game)
    activity.update({ total: activity.record.total + emoney })
  },
} satisfies ActivityRules<{ total: number }>
