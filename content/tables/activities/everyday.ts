/** The tabs of the activity center, in their order. */
import { GameModeID, ItemId, RoleType } from '#common/define/Enums'
import { DAY_MS } from '#common/durations'
import { FIRST_MONDAY, RUNNING, written } from '../calendar'
import { iconOf } from '../iconPlaces'
import { freeLevelFrom } from '../rows/star_2'
import { forBeginners, items, running, skin } from './row'

const { HUMAN, GHOST } = RoleType
/**
 * Only the daily and the bounty tasks, 7 and 6, have this display rule.
 */
const ALWAYS = 'always_show'
const DATED = 'cfg_timeRange'

/** The lobby announces the gift from two stars before it is due. */
const giftForStars = (stars: number, bonus: object) => ({
  needStar: { [HUMAN]: stars, [GHOST]: stars },
  startMaxStar: stars - 2,
  endMaxStar: stars,
  tips: `自由赛${freeLevelFrom(stars)}领取贺礼`,
  firstLoginTime: written.digits(FIRST_MONDAY),
  bonus,
})

/**
 * `limit` and `bonus` have four entries each and no ids, so only their places pair them: three
 * finished battles stand beside 800 `money` and three EXP_CARD. Add or move a quest in both lists
 * at once. The second and third quests share a task type, and `con` narrows the third to battles
 * with result 1. The closing date is that of one day before `RUNNING.end`.
 */
const quests = {
  openTime: [written.spoken(RUNNING.start), written.spoken(RUNNING.end - DAY_MS)],
  limit: [
    { cnt: 7, taskType: 'loginDay' },
    { cnt: 3, taskType: 'finishCombat' },
    { cnt: 5, taskType: 'finishCombat', con: { result: 1 } },
    { cnt: 1, taskType: 'sendGift' },
  ],
  bonus: [
    { emoney: 60 },
    { money: 800, ...items(ItemId.EXP_CARD, 3) },
    { smoney: 60, ...items(ItemId.BOX_TICKET, 2) },
    { money: 500, ...items(ItemId.EXP_CARD2) },
  ],
}

/**
 * A row without `forBeginners` keeps level 5 from `running`, and one without `moduleName` opens
 * `Activity` plus its id; 6 opens `Activity4` instead. `giftForStars(10, …)` in 35 asks ten stars
 * of either role type and sets `startMaxStar` to 8. The formula of 33 gives better ranks more:
 * with `last` 10, `base` 20 and `coef` 5, rank 3 gets 20 + 7 * 5 = 55. The pay in 34 rises by 2
 * over sixteen steps, from 5 to 35.
 */
export const everyday = [
  running(7, '每日任务', ALWAYS, { ...forBeginners, ...iconOf('Activity7', { url: 'daily' }) }),
  running(6, '悬赏任务', ALWAYS, { ...forBeginners, moduleName: 'Activity4' }),
  running(2, '夜幕有礼', DATED, { activityRuleArg: quests }),
  running(10, '双面夜行', DATED, {
    activityRuleArg: {
      campBonus: { [HUMAN]: { money: 1500 }, [GHOST]: { money: 1500 } },
      mode: GameModeID.free,
      openTime: [
        ['0:00', '12:00'],
        ['12:00', '24:00'],
      ],
    },
  }),
  running(3, '成长之路', 'act_3', { ...forBeginners, ...iconOf('Activity3', { url: 'growth' }) }),
  running(5, '新手任务', 'act_5', { ...forBeginners, ...iconOf('NewPlayerTask', { url: 'newPlayer' }), moduleName: 'NewPlayerTask' }),
  running(20, '我要变强', 'act_20', { ...forBeginners, moduleName: 'BeStronger' }),
  running(35, '云起贺礼', 'act_35', {
    ...forBeginners,
    activityRuleArg: giftForStars(10, { money: 2000, smoney: 100, ...items(ItemId.EXP_CARD2, 2) }),
  }),
  running(11, '青铜贺礼', 'act_11', {
    ...forBeginners,
    activityRuleArg: giftForStars(15, { money: 3000, emoney: 30, ...items(ItemId.EXP_CARD3) }),
  }),
  running(12, '赛季皮肤', 'act_12', {
    activityRuleArg: { needStar: { [HUMAN]: 45, [GHOST]: 45 }, needWinCnt: 10, loginDate: written.tilde(RUNNING.start), bonus: skin(10302) },
  }),
  running(15, '新秀之礼', 'act_15', { activityRuleArg: { keepDays: 14, needWinCnt: [5, 3], bonus: { ...skin(10502), smoney: 100 } } }),
  running(33, '冲星大赛', DATED, { activityRuleArg: { bonusScript: ['first', 'last', 'base', 'coef', 'rank', 'base+(last-rank)*coef'] } }),
  running(34, '段位俸禄', DATED, { activityRuleArg: { startID: 6, emoney: Array.from({ length: 16 }, (_, step) => 5 + 2 * step) } }),
  // The lobby also has a button for this activity, which appears with the first star.
  running(36, '结伴同行', 'act_36', { ...forBeginners, activityRuleArg: { openStar: [1, 99_999], autoRefresh: 10 } }),
  running(14, '赛季冲刺', 'act_14', { activityRuleArg: { bonus: { 1: { money: 1000 }, 2: { smoney: 50 }, 3: { smoney: 80 }, 4: { emoney: 20 } } } }),
  running(32, '灯下故事', DATED, { moduleName: 'AuthorExposure' }),
  running(31, '灯友会', DATED),
]
