/*
 * Keeps a player's progress through the trials in `advancedTest` and pays the rewards for it. A
 * first pass puts the task's id into both `finishTask` and `waitAward`; claiming its reward takes
 * the id out of `waitAward` alone. Bonuses for a whole group of tasks are remembered as bits of
 * `index`. `change` merges new fields into the record, while a reset replaces it with an empty
 * one.
 */
import { RoleType } from '#common/define/Enums'
import type { AdvancedTest } from '#models/vo/userRecords'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { forManagers } from '#server/managers/forManagers'
import type { Player } from '#server/Player'
import type { Row } from '#server/tables'
import { rowOf, rows } from '#server/tables'

const [GRADED, OF_CAMP] = [1, 2]
/** By row of `ATPassBonus`: the tasks that earn it. */
const EARNED_BY: Record<number, ((task: Row<'ATTask'>) => boolean) | undefined> = {
  1: ({ tab }) => tab === GRADED,
  2: ({ tab, camp }) => tab === OF_CAMP && camp === RoleType.HUMAN,
  3: ({ tab, camp }) => tab === OF_CAMP && camp === RoleType.GHOST,
}

export const userInfo = (): { advancedTest: AdvancedTest } => ({ advancedTest: { finishTask: [], waitAward: [], index: 0 } })

function recordOf(player: Player): AdvancedTest {
  // A player without a record gets a fresh empty one, which is stored only once `change` writes
  // it.
  return player.userInfo.advancedTest ?? userInfo().advancedTest
}

function change(player: Player, fields: Partial<AdvancedTest>, game: Game): void {
  updateUser(player, { advancedTest: { ...recordOf(player), ...fields } }, game)
}

/** Only the first pass brings a reward. */
export function finishTask(player: Player, id: number | undefined, game: Game): void {
  const task = rowOf('ATTask', id)
  const { finishTask, waitAward } = recordOf(player)
  if (task && !finishTask.includes(task.id)) change(player, { finishTask: [...finishTask, task.id], waitAward: [...waitAward, task.id] }, game)
}

export const WispwoldArea: Answers = {
  /** Statistics, which this server doesn't keep. */
  addStep() {},

  getReward(player, { id = 0 }, game) {
    const { finishTask, waitAward } = recordOf(player)
    // An id that is finished but no longer waiting has been paid, which tells the two refusals
    // apart.
    if (!waitAward.includes(id)) return refuse(finishTask.includes(id) ? '奖励已经领取过了' : '还没有通过这项试炼')
    // The claim is recorded before the grant, so a second request for the same id finds nothing
    // waiting.
    change(player, { waitAward: waitAward.filter((other) => other !== id) }, game)
    grant(player, rowOf('ATTask', id)?.bonus ?? {}, game)
  },

  getPassReward(player, { id }, game) {
    const row = rowOf('ATPassBonus', id)
    const earns = row && EARNED_BY[row.id]
    if (!earns) return refuse('没有这份奖励')
    const { finishTask, index } = recordOf(player)
    // Rows 1, 2 and 3 use the bits 1, 2 and 4. With `index` 5, rows 1 and 3 are claimed and row 2
    // is still open.
    const bit = 1 << (row.id - 1)
    if (index & bit) return refuse('奖励已经领取过了')
    if (rows('ATTask').some((task) => earns(task) && !finishTask.includes(task.id))) return refuse('还有试炼没有通过')
    change(player, { index: index | bit }, game)
    grant(player, row.bonus, game)
  },

  tstHandler: forManagers((player, { fun, args }, game) => {
    if (fun === 'reset') {
      updateUser(player, userInfo(), game)
      return
    }
    if (fun !== 'finishTask') return refuse('没有这条指令')
    finishTask(player, Number(args?.id), game)
  }),
}
