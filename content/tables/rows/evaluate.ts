/*
 * Lists the deeds that score in a battle, with the modes and the camp they count for and the texts
 * that show them. `scored` builds each row from a few values. The id also picks the icon out of
 * `SIGNS`, so a new row needs its sign at the same place in that list.
 */
import { GameModeID, RoleType } from '#common/define/Enums'
import { sample } from '../sample'

const { HUMAN, GHOST } = RoleType
const { free, match5v1, customRoom, battleground, hunting } = GameModeID
const FIVE_AGAINST_ONE = [match5v1, free, customRoom]
/** `type` of the rows that the results add up in one line. */
const SKILL = 1

/** By id of the row. */
const SIGNS = ['', 'coffer', 'heal', 'kill', 'attack', 'attack', 'heal', 'bolt', 'hide', 'grasp', 'bolt', 'skill', 'skill']

/** `deed`: what is scored, where that isn't the name of the score. */
const scored = (id: number, modes: GameModeID[], camp: RoleType, desc: string, score: number, limit: number, deed = desc) => ({
  id,
  modes,
  camp,
  desc,
  score,
  limit,
  unitType: '次',
  url: `BattleIcon/${SIGNS[id]}`,
  ruleDesc: `每次${deed} {score} 分，最多 {max} 分`,
  maxDesc: `[color=#FFF0B6]${desc}[/color]最多`,
  viewType: Number(modes.includes(hunting)),
})

/**
 * `{score}` and `{max}` stay in `ruleDesc` as they are, since only `${deed}` is filled in here.
 * Rows 11 and 12 name a deed of their own: their rule speaks of '牵制对手', while `desc` and `maxDesc`
 * say '对抗技巧'. Only rows for hunting, 8 to 10, get a `viewType` of 1.
 */
export default sample('evaluate', [
  scored(1, FIVE_AGAINST_ONE, HUMAN, '开启玄关', 100, 9),
  scored(2, FIVE_AGAINST_ONE, HUMAN, '救起队友', 120, 8),
  scored(3, FIVE_AGAINST_ONE, GHOST, '淘汰五行者', 120, 5),
  scored(4, FIVE_AGAINST_ONE, GHOST, '击倒五行者', 60, 15),
  scored(5, [battleground], HUMAN, '击倒对手', 100, 15),
  scored(6, [battleground], HUMAN, '救起队友', 80, 10),
  scored(7, [battleground], HUMAN, '命中对手', 20, 50),
  scored(8, [hunting], HUMAN, '成功躲藏', 10, 30),
  scored(9, [hunting], GHOST, '抓到躲藏者', 50, 30),
  scored(10, [hunting], GHOST, '命中对手', 20, 50),
  { ...scored(11, [...FIVE_AGAINST_ONE, battleground], HUMAN, '对抗技巧', 20, 10, '牵制对手'), type: SKILL },
  { ...scored(12, FIVE_AGAINST_ONE, GHOST, '对抗技巧', 10, 20, '牵制对手'), type: SKILL },
])
