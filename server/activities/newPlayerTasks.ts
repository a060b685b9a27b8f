/** The tasks of the first days. Most are worked out from the player's record, and checked when they are claimed. */

import { ActivityId, GameModeID } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { isOwnedForEver, mergeBonuses } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { ActivityRules } from '#server/PlayerActivity'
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

const counted: Record<string, ((userInfo: Body, condition: Body) => number | undefined) | undefined> = {
  townWiki: ({ townWiki }) => (townWiki.index >> 1) & 1,
  humanStar: (userInfo) => inFreeMode(userInfo, 'humanStar'),
  ghostStar: (userInfo) => inFreeMode(userInfo, 'ghostStar'),
  modeData: (userInfo, { field }) => inFreeMode(userInfo, field),
  followNum: ({ followNum }) => followNum,
  fansNum: ({ fansNum }) => fansNum,
  campMaxRoleLevel: ({ campMaxRoleLevel }, { roleType }) => campMaxRoleLevel[roleType],
  ownHero: ({ roleData }, { roleType }) => rows('role').filter(({ id = 0, type }) => type === roleType && isOwnedForEver(roleData[id])).length,
}

function isReached({ player: { userInfo }, record, game }: PlayerActivity<FirstDays>, { id, days, condition }: Body): boolean {
  const loginDay = (midnightBefore(game.seconds) - midnightBefore(userInfo.firstLoginTime)) / DAY_SECONDS + 1
  const progress = counted[condition.type]?.(userInfo, condition) ?? record.task[id]?.num ?? 0
  return loginDay >= days && progress >= (condition.num ?? 1)
}

const finished = (claimed: readonly Body[]) => Object.fromEntries(claimed.map(({ id }) => [id, 1]))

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
    const { task } = activity.record
    activity.update({ task: { ...task, [id]: { num: (task[id]?.num ?? 0) + 1 } } })
  }
}

export default {
  id: ActivityId.NewPlayerTasks,
  createRecord: ({ isSeasoned }): FirstDays => ({ finish: finished(isSeasoned ? tasks() : []), task: {}, index: Number(isSeasoned) }),
  opers: {
    getReward: (activity, request) =>
      claim(
        activity,
        tasks().filter(({ id }) => id === request.id),
      ),
    oneKeyGetReward: (activity, { day }) =>
      claim(
        activity,
        tasks().filter(({ days }) => days === day),
      ),
    dayBonus(activity) {
      const { finish, index } = activity.record
      const isDone = tasks().every((task) => task.days !== 1 || finish[task.id] || isReached(activity, task))
      return activity.claim({ isReached: isDone, isClaimed: index & 1 }, FIRST_DAY_BONUS, { index: index | 1 })
    },
  },
} satisfies ActivityRules<FirstDays>
