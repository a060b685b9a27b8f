/** How far a player is in a tutorial. Of its steps only those are kept at which a new login can go on. */

import { GuideSeqType } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { give, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

type Table = 'guide' | 'guide2' | 'guideGhost' | 'guideGhost2'

/** `field`: of the player's record. `tables`: for those who began as a human, and as the ghost. */
export function tutorialAnswers(field: 'guide' | 'guideG', tables: [humanFirst: Table, ghostFirst: Table]): Answers {
  const stepsOf = ({ userInfo }: Player) => rows(tables[userInfo.guideSeqType === GuideSeqType.HumanFirst ? 0 : 1])

  function advance(player: Player, reached: number, game: Game): void {
    const before: Body = player.userInfo[field]
    const steps = stepsOf(player)
    const passed = steps.filter(({ id = 0, isKept }) => isKept && id > before.id && id <= reached)
    const last = passed.at(-1)
    if (before.isOver || !last) return
    for (const { bonus } of passed) if (bonus) give(player, bonus, game)
    updateUser(player, { [field]: { id: last.id, isOver: last === steps.at(-1) } }, game)
  }

  return {
    addStep(player, { id = 0 }, game) {
      if (!stepsOf(player).some((step) => step.id === id)) return refuse('没有这一步引导')
      advance(player, id, game)
    },

    skipGuide: (player, _request, game) => advance(player, Number.POSITIVE_INFINITY, game),
  }
}
