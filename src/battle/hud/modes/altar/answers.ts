/** The pages with the old man's answers. */

import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Tagged } from '#platform/ui/text/Tagged'
import type { Vec2 } from '#platform/util/geometry'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface Answer {
  content: string | Tagged
  pos?: Vec2
  fiveElemId?: number
}

const SECTORS_ACROSS = 3

export class GhostOldManAnswer extends FuiComponent {
  setData({ content }: Answer): void {
    this.getChild('txtContent').text = content
  }
}

/** Tells a teammate's element. */
export class AnswerFiveTips extends GhostOldManAnswer {
  override setData(answer: Answer): void {
    super.setData(answer)
    // Page 0 stands for an answer that names no element.
    selectPageIfThere(this.getChild<FuiComponent>('fiveProp'), 'ctrlType', answer.fiveElemId ?? 0)
  }
}

/** Tells in which of nine parts of the map something is. */
export class AnswerLocation extends GhostOldManAnswer {
  override setData(answer: Answer): void {
    super.setData(answer)
    const { baseMapWidth, baseMapHeight } = CombatApi.meshMap
    // Pages run row by row: vertical sector 2 and horizontal sector 1 give 3 * 2 + 1 = page 7.
    // Without a position the page stays as it was.
    if (answer.pos) selectPage(this, 'ctrlLocation', SECTORS_ACROSS * sectorOf(answer.pos.y, baseMapHeight) + sectorOf(answer.pos.x, baseMapWidth))
  }
}

/**
 * Returns 0, 1 or 2. On a length of 3000, 1500 gives floor(1.5) = 1. A position right on the far
 * edge gives 3 and is cut to 2, and a negative one is raised to 0, so a point outside the map
 * can't select a page of the wrong row.
 */
function sectorOf(at: number, length: number): number {
  return Math.max(0, Math.min(SECTORS_ACROSS - 1, Math.floor((at / length) * SECTORS_ACROSS)))
}

bindToBattleUi(GhostOldManAnswer, BATTLE_UI, 'GhostOldManAnswer')
bindToBattleUi(AnswerFiveTips, BATTLE_UI, 'AnswerFiveTips')
bindToBattleUi(AnswerLocation, BATTLE_UI, 'AnswerLocation')
