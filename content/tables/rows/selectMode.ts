import { GameModeID, ModuleRuleName, SelectModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { sample } from '../sample'
import { UNLOCK } from './mode'
import { freeLevelFrom } from './star_2'

/** With these stars a gift for a map is due, too, which the lobby announces from two stars before, if it has no mode to announce. */
const GIFTS_AT = [10, 15]
/** The lobby announces modes that open within the next five stars. */
const announced = (stars: number, tips: string) => ({
  preCondition: { startMaxStar: Math.max(1, stars - 5), endMaxStar: GIFTS_AT.includes(stars) ? stars - 2 : stars },
  tips,
})

const locked = (stars: number, name: string) => ({
  name,
  openRule: 'openMode1',
  condition: { openValue: 1, maxStar: stars },
  conditionDesc: `自由赛达到${freeLevelFrom(stars)}后开放`,
  ...announced(stars, `${freeLevelFrom(stars)}解锁${name}`),
})

const explainedBy = (notifyParam: object) => ({ rule: { notifyName: 'GameRuleModule', notifyParam } })

/** The id of the free mode, which the client only looks up by its mode. */
export const FREE_MATCH = 6

export default sample(
  'selectMode',
  [
    { id: SelectModeID.match5v1, modeId: GameModeID.match5v1, orderId: 2, doubleExp: 1, ...locked(UNLOCK.match5v1, '段位赛'), ...explainedBy({ showBg: 1 }) },
    { id: FREE_MATCH, modeId: GameModeID.free, orderId: 1, tag: 1, doubleExp: 1, name: '自由赛', ...explainedBy({ showBg: 1 }) },
    { id: SelectModeID.placeGameHuman, orderId: 6, ...locked(UNLOCK.gym, '训练馆'), ...explainedBy({ moduleName: ModuleRuleName.TrainningRule }) },
    {
      id: SelectModeID.battlegroundHuman,
      modeId: GameModeID.battleground,
      battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND,
      orderId: 3,
      ...locked(UNLOCK.battleground, '菁英选拔'),
      ...explainedBy({ moduleName: ModuleRuleName.battleground }),
    },
    {
      id: SelectModeID.custom,
      modeId: GameModeID.customRoom,
      orderId: 5,
      ...locked(UNLOCK.customRoom, '自定义'),
      ...explainedBy({ moduleName: ModuleRuleName.customRule }),
    },
    {
      id: SelectModeID.hunting,
      modeId: GameModeID.hunting,
      battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING,
      orderId: 4,
      tag: 2,
      ...locked(UNLOCK.hunting, '幽分狩猎'),
      ...explainedBy({ moduleName: ModuleRuleName.HuntingRule }),
      dayOpenTime: { weekList: [0, 1, 2, 3, 4, 5, 6], timeList: [['00:00', '24:00']] },
      timeDesc: '全天开放',
    },
  ],
  { mode: (row) => (row.modeId ? [row.modeId] : []) },
)
