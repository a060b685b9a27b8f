/*
 * Describes the game modes with their team sizes, room limits and unlock conditions. The star
 * counts live in UNLOCK, which the pass tasks also read for their texts, so a changed number
 * reaches both places. UNLOCK.gym has no row here and serves those texts alone.
 */
import { GameModeID } from '#common/define/Enums'
import { sample } from '../sample'

const fiveAgainstOne = { humanNum: 5, ghostNum: 1 }
/**
 * Both limits get the same number, so fromStar(5) sets limitStar and maxStar to 5. The free mode's
 * own row carries no condition, since its stars are what opens the other modes.
 */
const fromStar = (stars: number) => ({ conditionMode: GameModeID.free, limitStar: stars, maxStar: stars })

/** Stars of the free mode that unlock the others. */
export const UNLOCK = { customRoom: 5, battleground: 10, gym: 15, match5v1: 20, hunting: 25 }

export default sample('mode', [
  { ...fiveAgainstOne, id: GameModeID.match5v1, name: '段位赛', openCondition: fromStar(UNLOCK.match5v1), misc: { roomMaxNum: 7 } },
  { ...fiveAgainstOne, id: GameModeID.free, name: '自由赛', misc: { roomMaxNum: 7 } },
  {
    id: GameModeID.battleground,
    name: '菁英选拔',
    humanNum: 2,
    ghostNum: 0,
    openCondition: fromStar(UNLOCK.battleground),
    misc: { roomMaxNum: 3, teamsNum: 6 },
  },
  { ...fiveAgainstOne, id: GameModeID.customRoom, name: '自定义', openCondition: fromStar(UNLOCK.customRoom), misc: { roomMaxNum: 12, commentatorMaxNum: 2 } },
  { id: GameModeID.hunting, name: '幽分狩猎', humanNum: 0, ghostNum: 2, openCondition: fromStar(UNLOCK.hunting), misc: { roomMaxNum: 3, teamsNum: 3 } },
])
