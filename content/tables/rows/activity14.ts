import { RoleType } from '#common/define/Enums'
import { RUNNING, written } from '../calendar'
import { sample } from '../sample'

const WON = 1
const PROGRESS = '[color=#FFCB62]{progress}/{condition.num}[/color]'

/**
 * In the list running tasks come first, then future, finished and expired ones. They need no dates of their own, as the activity is listed in the
 * last days of each season.
 */
const task = (id: number, desc: string, num: number, con?: object) => ({
  id,
  desc: desc.replace('%', PROGRESS),
  startTime: written.dotted(RUNNING.start),
  endTime: written.dotted(RUNNING.end),
  condition: { num, taskType: 'finishCombat', ...(con && { con }) },
  sortRule: [2, 4, 1, 3],
})

export default sample('activity14', [
  task(1, '完成 % 场对战', 5),
  task(2, '作为五行者获胜 % 场', 3, { roleType: RoleType.HUMAN, result: WON }),
  task(3, '作为审判者获胜 % 场', 3, { roleType: RoleType.GHOST, result: WON }),
  task(4, '赢下 % 场对战', 10, { result: WON }),
])
