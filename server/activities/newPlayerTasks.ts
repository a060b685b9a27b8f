/** The tasks of the first days. Most are worked out from the player's record, and checked when they are claimed. */

import { ActivityId, GameModeID } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { isOwnedForEver, mergeBonuses } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { ActivityRules, RewardOf } from '#server/PlayerActivity'
import { PlayerActivity } from '#server/PlayerActivity'
import { rows } from '#server/tables'

interface FirstDays {
  /** 1 by the id of each claimed task. */
  finish: Record<number, number>
  /** What only the server counts. */
  task: Record<number, { num: number }>
  /** Bit 0: the first day's bonus is taken. */
  index: number
}

const FIRST_DAY_BONUS = { roleList: [{ id: 109, forever: 1 }] }

const tasks = (): readonly Body[] => rows('activity5')

const inFreeMode = (userInfo: Body, field: string) => userInfo.modeData[GameModeID.free]?.[field]

/**
 * Progress by the type of a condition, read straight from the player's record. A type that is
 * absent here, or a getter that finds nothing, gives undefined, and `isReached` then turns to the
 * server's own count.
 */
const counted: Record<string, ((userInfo: Body, condition: Body) => number | undefined) | undefined> = {
  // Looks at bit 1 alone: an index of 2 or 3 gives 1, and an index of 1 gives 0.
  townWiki: ({ townWiki }) => (townWiki.index >> 1) & 1,
  humanStar: (userInfo) => inFreeMode(userInfo, 'humanStar'),
  ghostStar: (userInfo) => inFreeMode(userInfo, 'ghostStar'),
  modeData: (userInfo, { field }) => inFreeMode(userInfo, field),
  followNum: ({ followNum }) => followNum,
  fansNum: ({ fansNum }) => fansNum,
  campMaxRoleLevel: ({ campMaxRoleLevel }, { roleType }) => campMaxRoleLevel[roleType],
  // Counts the owned roles of one camp. Those held for a limited time don't count.
  ownHero: ({ roleData }, { roleType }) => rows('role').filter(({ id = 0, type }) => type === roleType && isOwnedForEver(roleData[id])).length,
}

function isReached({ player: { userInfo }, record, game }: PlayerActivity<FirstDays>, { id, days, condition }: Body): boolean {
  // Counts calendar days, not spans of 24 hours: after a first login at 23:00, day 2 begins an
  // hour later, at midnight.
  const loginDay = (midnightBefore(game.seconds) - midnightBefore(userInfo.firstLoginTime)) / DAY_SECONDS + 1
  // `??` and not `||`, so that a 0 from the player's record stands and isn't replaced by the
  // server's count.
  const progress = counted[condition.type]?.(userInfo, condition) ?? record.task[id]?.num ?? 0
  return loginDay >= days && progress >= (condition.num ?? 1)
}

/**
 * Shares the numbers of the task ids so that `rewardOf` can serve both. This holds as long as no
 * task has the id 0.
 */
const FIRST_DAY = 0

/** Of a task by its id, or of the whole first day. */
const rewardOf: RewardOf<FirstDays> = (activity, id) => {
  const { finish, index } = activity.record
  if (id === FIRST_DAY) {
    // A claimed task counts as done without another check, so a value that has fallen since, such
    // as stars, can't hold back the bonus.
    const isDone = tasks().every((task) => task.days !== 1 || finish[task.id] || isReached(activity, task))
    return [{ isReached: isDone, isClaimed: index & 1 }, FIRST_DAY_BONUS, { index: index | 1 }]
  }
  const task = tasks().find((one) => one.id === id)
  return [{ isReached: task && isReached(activity, task), isClaimed: finish[id] }, task?.bonus, { finish: { ...finish, [id]: 1 } }]
}

const finished = (claimed: readonly Body[]) => Object.fromEntries(claimed.map(({ id }) => [id, 1]))

/**
 * Claims whatever is due among the asked tasks and leaves the rest open. Of three tasks with one
 * claimed and one reached, `isReached` is 1, `isClaimed` is false, and only the reached one is
 * marked. If nothing was asked for, as with a day without tasks, the bonus is undefined rather
 * than an empty one.
 */
function claim(activity: PlayerActivity<FirstDays>, asked: readonly Body[]) {
  const { finish } = activity.record
  const unclaimed = asked.filter(({ id }) => !finish[id])
  const due = unclaimed.filter((task) => isReached(activity, task))
  const bonus = asked.length > 0 ? mergeBonuses(due.map((task) => task.bonus)) : undefined
  return activity.claim({ isReached: due.length, isClaimed: unclaimed.length === 0 }, bonus, { finish: { ...finish, ...finished(due) } })
}

/** Advances the tasks of a type that the player's record doesn't tell. */
export function countForNewPlayer(type: string, player: Player, game: Game): void {
  const activity = new PlayerActivity<FirstDays>(ActivityId.NewPlayerTasks, player, game)
  for (const { id } of activity.record ? tasks().filter(({ condition }) => condition.type === type) : []) {
    // Has to be read anew in each round. With a copy from before the loop, the second task's
    // update would write back the old `task` and lose the first one's step.
    const { task } = activity.record
    activity.update({ task: { ...task, [id]: { num: (task[id]?.num ?? 0) + 1 } } })
  }
}

export default {
  id: ActivityId.NewPlayerTasks,
  createRecord: ({ isSeasoned }): FirstDays => ({ finish: finished(isSeasoned ? tasks() : []), task: {}, index: Number(isSeasoned) }),
  rewards: [() => [FIRST_DAY, ...tasks().map(({ id }) => id)], rewardOf],
  opers: {
    // The default is -1 because 0 would mean the first day's bonus. No task is found for -1, so
    // nothing is reached.
    getReward: (activity, { id = -1 }) => activity.claim(...rewardOf(activity, id)),
    oneKeyGetReward: (activity, { day }) =>
      claim(
        activity,
        tasks().filter(({ days }) => days === day),
      ),
    dayBonus: (activity) => activity.claim(...rewardOf(activity, FIRST_DAY)),
  },
} satisfies ActivityRules<FirstDays>
