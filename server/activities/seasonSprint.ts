/** The last days of a season. A task pays by letter as soon as it is reached: in the middle of a result, which shows no rewards. */
import { ActivityId } from '#common/define/Enums'
import { seasonAt, sprintStart } from '#content/tables/calendar'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { stepsOf } from '#server/events'
import type { Game } from '#server/Game'
import type { ActivityRules, PlayerActivity } from '#server/PlayerActivity'
import { postRewards } from '#server/PlayerActivity'
import type { Letter } from '#server/social/mail'
import { rows } from '#server/tables'

interface Sprint {
  /** Bit 0: the page was seen. Bit 1: no more popups. */
  flag: number
  task: Record<number, { num: number }>
  /** The season of the player's last sprint. */
  season: number
}

const NO_POPUP = 2

function letterFor({ desc, condition }: Body): Letter {
  // The list shows the progress where the letter has the goal.
  const goal = desc.replace(/ \[.+\] /, condition.num)
  return { title: '赛季冲刺的奖励', content: `赛季末的目标“${goal}”，你已经达成了。<br>约好的奖励装在这封信里。` }
}

/** The season whose last days these are, or 0. */
function seasonInSprint(game: Game): number {
  const season = seasonAt(game.now())
  return game.now() < sprintStart(season) ? 0 : season.id
}

function count(activity: PlayerActivity<Sprint>, steps: (taskType: string, con?: object) => number): void {
  for (const task of rows('activity14')) {
    const { id = 0, condition } = task
    const before = activity.record.task[id]?.num ?? 0
    const num = Math.min(before + steps(condition.taskType, condition.con), condition.num)
    if (num === before) continue
    activity.update({ task: { ...activity.record.task, [id]: { num } } })
    if (num === condition.num) postRewards(activity.player, letterFor(task), [activity.args.bonus[id]], activity.game)
  }
}

export default {
  id: ActivityId.SeasonSprint,
  createRecord: ({ player, isSeasoned, game }): Sprint => ({
    flag: player.kind === 'manager' ? 0 : NO_POPUP,
    task: isSeasoned ? { 1: { num: 5 }, 2: { num: 1 } } : {},
    season: seasonInSprint(game),
  }),
  /** Each sprint begins anew. */
  refresh(activity) {
    const season = seasonInSprint(activity.game)
    const { flag, season: last } = activity.record
    if (season && season !== last) activity.update({ season, flag: flag & NO_POPUP, task: {} })
  },
  onEvent(activity, event) {
    if (seasonInSprint(activity.game)) count(activity, (taskType, con) => stepsOf(event, taskType, con))
  },
  opers: {
    setFlag(activity, { flag }) {
      if (flag !== 1 && flag !== 2) return refuse('该活动不支持此操作')
      activity.update({ flag: activity.record.flag | flag })
    },
    tstAddNum: (activity) => count(activity, () => 1),
  },
} satisfies ActivityRules<Sprint>
