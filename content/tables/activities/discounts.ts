/** The tabs of the discount center, in their order. */
import { ItemId, RoleType } from '#common/define/Enums'
import { DAY_MS } from '#common/durations'
import { FIRST_MONDAY, nearEnd, RUNNING, written } from '../calendar'
import { equipment } from '../equipment'
import { iconOf } from '../iconPlaces'
import { forBeginners, items, running, skin } from './row'

const { HUMAN, GHOST } = RoleType
/**
 * Tabs 24 and 45 share this display rule; 16 has `always_show`, and the others have a rule named
 * after their own id, such as `act_13`.
 */
const DATED = 'cfg_timeRange'
/** The `limitType` of offers whose purchase limits are never reset. */
const FOR_GOOD = 4

/**
 * With `FOR_GOOD`, `limitTimes` counts over the whole life of the offer: `pack(50, 2, …)` can be
 * bought twice and then no more.
 */
const pack = (costValue: number, limitTimes: number, bonus: object) => ({ costValue, limitType: FOR_GOOD, limitTimes, bonus })
/** A skin together with its role, without which it can't be used. */
const withRole = (roleID: number, skinID: number, more: object) => ({ roleList: [{ id: roleID, forever: 1 }], ...skin(skinID), ...more })
/**
 * Lends roles for seven days, where `withRole` gives one forever. Pass all ids in one call: two
 * trials spread into the same bonus would both set `roleList`, and the later would replace the
 * earlier.
 */
const trial = (...ids: number[]) => ({ roleList: ids.map((id) => ({ id, day: 7 })) })

/** Pieces of level 2, in the order in which the page names what they add. */
const advanced = {
  [HUMAN]: equipment.filter(({ id = 0 }) => [4002, 4012, 4022, 4032].includes(id)),
  [GHOST]: equipment.filter(({ id = 0 }) => [4202, 4212, 4222, 4232].includes(id)),
}

/**
 * Money and cards have different keys, so a spread `items` sits beside a sum without replacing it;
 * a second `items` in the same bonus would replace the first. Without an amount it gives one, so
 * level 50 brings 60 `emoney` and a single EXP_CARD3.
 */
const levelGifts = {
  keepDays: 90,
  freeInfo: [
    { freeLevel: 10, freeBonus: { money: 1000, ...items(ItemId.EXP_CARD, 5) } },
    { freeLevel: 30, freeBonus: { smoney: 80, ...items(ItemId.EXP_CARD2, 2) } },
    { freeLevel: 50, freeBonus: { emoney: 60, ...items(ItemId.EXP_CARD3) } },
  ],
  buyInfo: [
    { costValue: 18, costType: 'emoney', zk: 5, bonus: items(ItemId.EXP_CARD3, 3) },
    { costValue: 120, costType: 'smoney', zk: 6, bonus: items(ItemId.DOUBLE_EXP_COUNT, 10) },
  ],
}

/**
 * The last task asks for 300, the same number as `maxNum`, so change the two together. At
 * `perBattle` 30 that is ten times the amount for one battle.
 */
const roleTasks = {
  roleID: 112,
  skillID: 1011,
  skinSellValue: 288,
  keepDays: [45, 14],
  maxNum: 300,
  perBattle: 30,
  tasks: { 1: { num: 1, bonus: { smoney: 200 } }, 2: { num: 3, bonus: { smoney: 300 } }, 3: { num: 300, bonus: { emoney: 300 } } },
}

/**
 * The tasks bring 100, 150 and 200, which makes 450 when each is done once.
 */
const roleLevels = {
  roleID: 111,
  price: 32,
  keepDays: [45, 14],
  tasks: {
    1: { name: '登录小镇', taskType: 'login', num: 1, bonusNum: 100 },
    2: { name: '完成一场对战', taskType: 'finishCombat', num: 1, bonusNum: 150 },
    3: { name: '参加训练（n/m）', taskType: 'JoinTrainingCamp', num: 2, bonusNum: 200 },
  },
}

/**
 * The number 115 stands in three places that belong together: `roleId`, `shopId` and the prize of
 * the last task. Each task asks for a level one above its own number, so task 4 needs level 5 and
 * gives the role forever.
 */
const upgrades = {
  keepDays: 7,
  roleId: 115,
  shopId: 115,
  skillId: 1031,
  tasks: {
    1: { con: { lv: 2 }, bonus: { money: 1000 } },
    2: { con: { lv: 3 }, bonus: { smoney: 60 } },
    3: { con: { lv: 4 }, bonus: { emoney: 40 } },
    4: { con: { lv: 5 }, bonus: { roleList: [{ id: 115, forever: 1 }] } },
  },
}

/**
 * The weights of `draw` add up to 100, and so do the ten numbers of `oneMorePer`, so each reads as
 * a percentage; keep the sums when a prize is added. Both dates count back from `nearEnd()`, which
 * also ends the tab: `overDate` comes a minute before it, `stopRefreshDate` two days before
 * `overDate`.
 */
const dolls = {
  draw: [
    { bonus: { money: 300 }, weight: 40 },
    { bonus: items(ItemId.EXP_CARD), weight: 25 },
    { bonus: { smoney: 20 }, weight: 18 },
    { bonus: items(ItemId.BOX_TICKET), weight: 10 },
    { bonus: { emoney: 10 }, weight: 5 },
    { bonus: items(ItemId.EXP_CARD3), weight: 2 },
  ],
  oneMorePer: [20, 22, 18, 14, 10, 6, 4, 3, 2, 1],
  stopRefreshDate: written.dashed(nearEnd() - 2 * DAY_MS - 60_000),
  overDate: written.dashed(nearEnd() - 60_000),
  dayCnt: 3,
  gift: {
    itemList: [
      { id: ItemId.TAOWA_KEY, amount: 1 },
      { id: ItemId.STAR, amount: 10 },
    ],
  },
}

/** In the order of the ring. `pool`: the prize is that many percent of the pool. */
const ring = [
  { bonus: { emoney: 100 }, weight: 2 },
  { bonus: { money: 800 }, weight: 22 },
  { bonus: items(ItemId.EXP_CARD2), weight: 12 },
  { bonus: { smoney: 40 }, weight: 14 },
  { pool: 10, weight: 1 },
  { bonus: items(ItemId.EXP_CARD, 3), weight: 20 },
  { bonus: items(ItemId.BOX_TICKET, 2), weight: 10 },
  { bonus: items(ItemId.DOUBLE_EXP_COUNT), weight: 8 },
  { bonus: items(ItemId.EXP_CARD3), weight: 3 },
  { bonus: items(ItemId.STAR, 20), weight: 8 },
]

/**
 * `running` fills in the times, level 5 and the module `Activity` plus id, then spreads the last
 * argument over them, so only exceptions are written here: 22 keeps `Activity22`, while 13 names
 * `OneRmb`. The `addValue` of 22 is one flat list, the human's pieces first and then the ghost's,
 * so its order depends on `advanced`.
 */
export const discounts = [
  running(1, '首充好礼', 'act_1', {
    ...forBeginners,
    ...iconOf('FirstCharge', { pkgName: 'FirstChargeIcon' }),
    moduleName: 'FirstCharge',
    activityRuleArg: { maxValue: 6, bonus: [withRole(105, 10504, { money: 3000 }), withRole(308, 30802, { smoney: 200 })] },
  }),
  running(13, '一元礼包', 'act_13', { ...forBeginners, moduleName: 'OneRmb' }),
  running(16, '月卡周卡', 'always_show', { ...forBeginners, moduleName: 'MonthCard' }),
  running(19, '周末礼包', 'act_19', {
    activityRuleArg: { payBonus: { money: 3000 }, weekBonus: [1000, 1000, 1500, 1500, 2000, 2000, 3000].map((money) => ({ money })) },
  }),
  running(21, '角色体验', 'act_21', {
    activityRuleArg: {
      1: pack(30, 1, { ...trial(302), money: 2000, ...items(ItemId.EXP_CARD2, 2) }),
      2: pack(50, 2, { ...trial(104, 110), ...items(ItemId.EXP_CARD2, 4) }),
    },
  }),
  running(22, '变强礼包', 'act_22', {
    activityRuleArg: {
      [HUMAN]: pack(128, 1, { smoney: 200, itemList: advanced[HUMAN].map(({ id }) => ({ id, amount: 1 })) }),
      [GHOST]: pack(128, 1, { smoney: 200, itemList: advanced[GHOST].map(({ id }) => ({ id, amount: 1 })) }),
      addValue: [...advanced[HUMAN], ...advanced[GHOST]].map(({ divDesc }) => Math.abs(divDesc.descList[0].value)),
    },
    displayRuleArg: { [HUMAN]: { tips: '内含四件二级道术' }, [GHOST]: { tips: '内含四件二级诡术' } },
  }),
  running(25, '等级好礼', 'act_25', { activityRuleArg: levelGifts }),
  running(24, '充值返利', DATED, {
    endTime: written.tilde(RUNNING.end - 1000),
    activityRuleArg: { phase: 1, script: ['yuan', 'yuan*2'], gongCeTime: { startTime: written.digits(FIRST_MONDAY) } },
  }),
  running(29, '银钩之约', 'act_29', { activityRuleArg: roleTasks }),
  running(30, '石兰成长', 'act_30', { activityRuleArg: roleLevels }),
  running(18, '升级挑战', 'act_18', { activityRuleArg: upgrades }),
  running(23, '妙趣套娃', 'act_23', { endTime: written.tilde(nearEnd()), activityRuleArg: dolls }),
  running(44, '灯谜夺宝', 'act_44', {
    activityRuleArg: { openStar: 0, autoRefresh: 30, draw: ring, cost: { 1: { times: 1, smoney: 50 }, 2: { times: 5, smoney: 230 } } },
  }),
  // Its page shows this end as it is, such as "5月31日 23:59".
  running(40, '天罗封锁', 'act_40', { moduleName: 'TianLuoBlockade', endTime: written.tilde(RUNNING.end - 60_000), activityRuleArg: { openStar: 0 } }),
  running(45, '通行返利', DATED, { moduleName: 'BackCashPassCheck' }),
]
