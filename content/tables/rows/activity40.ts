/*
 * Makes two rows out of each line: one that pays back 20 `emoney`, and one with the line's own
 * text and `smoney`. Both carry the same condition.
 */
import { GameModeID } from '#common/define/Enums'
import { WEEK_MS } from '#common/durations'
import { FIRST_MONDAY, written } from '../calendar'
import { sample } from '../sample'

const [CASH_BACK, PLAY] = [1, 2]

/** `deed` is what the server counts for the second task of the line. */
const lines = [
  { desc: '完成3场自由赛', smoney: 60, deed: { type: 'finishCombat', mode: GameModeID.free }, completeGameCnt: 3 },
  { desc: '在训练馆训练1次', smoney: 80, deed: { type: 'startTrainingCamp' }, completeGameCnt: 1, time: written.digits(FIRST_MONDAY) },
  {
    desc: '完成1场菁英选拔',
    smoney: 100,
    deed: { type: 'finishCombat', mode: GameModeID.battleground },
    completeGameCnt: 1,
    time: written.digits(FIRST_MONDAY + WEEK_MS),
  },
]

/**
 * `condition` is whatever remains of a line after `desc` and `smoney`, so a new field there lands
 * in it. The second line (i = 1) gives ids 3 and 4, both of type 2.
 */
export default sample(
  'activity40',
  lines.flatMap(({ desc, smoney, ...condition }, i) => [
    { id: 2 * i + 1, type: i + 1, subType: CASH_BACK, desc: '解锁即返朱玉', bonus: { emoney: 20 }, condition },
    { id: 2 * i + 2, type: i + 1, subType: PLAY, desc, bonus: { smoney }, condition },
  ]),
)
