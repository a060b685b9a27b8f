/** A page for each row of the table "newPlayerSpecRule", named by its id. */
import { plate } from '../kit/hud'
import { bare, fade, icon, named, part, slide, theme } from '../kit/index'
import type { Lesson } from '../kit/lessonCard'
import { lessonCard } from '../kit/lessonCard'

/** Below the goals, and above the joystick. */
const PLACE = { x: 16, y: 24 }
const SIZE = { w: 304, h: 120 }

const RULES: Record<string, Lesson> = {
  1: ['relight', '轮到谁，谁危险', '你的五行自己看不见。轮到它时，一倒地就可能淘汰；没轮到，队友能救你两次。'],
  2: ['elementCycle', '按顺序处决', '处决要按金、木、水、火、土的顺序。第三次倒地的人直接淘汰。'],
}

const NewPlayerSpecRuleUI = bare(
  320,
  144,
  { controllers: { c1: ['human', 'ghost'] }, transitions: { show: slide('left'), hide: fade(1, 0, 0.25) } },
  // Two plates: the lines that it covers for a while would shine through one.
  plate({ ...PLACE, ...SIZE }),
  part(
    'typeCom',
    { ...PLACE, ...SIZE, controllers: { c1: named(...Object.keys(RULES)) } },
    ...Object.values(RULES).map((rule, page) => lessonCard(rule, { ...SIZE, show: { c1: page } })),
  ),
  icon('human', 22, theme.camp.human, { x: 286, y: 34, show: { c1: 'human' } }),
  icon('ghost', 22, theme.camp.ghost, { x: 286, y: 34, show: { c1: 'ghost' } }),
)

export const items = { NewPlayerSpecRuleUI }
