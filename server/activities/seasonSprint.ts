/** The last days of a season. Its tasks pay by themselves as they are reached. */
import { refuse } from '#server/answers'
import { give } from '#server/belongings'
import { advances } from '#server/events'
import type { ActivityRules, PlayerActivity } from '#server/PlayerActivity'
import { rows } from '#server/tables'

interface Sprint {
  /** Bit 0: the page was seen. Bit 1: no more popups. */
  flag: number
  task: Record<number, { num: number }>
}

const NO_POPUP = 2

function count(activity: PlayerActivity<Sprint>, counts: (taskType: string, con?: object) => boolean): void {
  for (const { id = 0, condition } of rows('activity14')) {
    const num = (activity.record.task[id]?.num ?? 0) + 1
    if (num > condition.num || !counts(condition.taskType, condition.con)) continue
    activity.update({ task: { ...activity.record.task, [id]: { num } } })
    if (num === condition.num) give(activity.player, activity.args.bonus[id], activity.game)
  }
}

export default {
  id: 14,
  createRecord: ({ player, isSeasoned }): Sprint => ({
    flag: player.kind === 'manager' ? 0 : NO_POPUP,
    task: isSeasoned ? { 1: { num: 5 }, 2: { num: 1 } } : {},
  }),
  onEvent: (activity, event) => count(activity, (taskType, con) => advances(taskType, con, event)),
  opers: {
    setFlag: (activity, { flag }) => (flag === 1 || flag === 2 ? activity.update({ flag: activity.record.flag | flag }) : refuse('该活动不支持此操作')),
    tstAddNum: (activity) => count(activity, () => true),
  },
} satisfies ActivityRules<Sprint>
