import { above } from '#common/above'
import { CharBitOperation } from '#common/CharBitOperation'
import { Config } from '#common/Config'
import { DateUtil } from '#common/DateUtil'
import type { ActivityModuleType } from '#common/define/Enums'
import { ActivityId, GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { dayNumber, isDayWithin } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { hasTestPhaseGift } from '#models/activity/ActivityDefine'
import { getFirstChargeState } from '#models/activity/activityStates'
import type { ActivityInfo } from '#models/vo/ActivityInfo'
import { activityRecord } from '#tables/activityRecord'
import { Activity3Config } from '#tables/readers/Activity3Config'
import { Activity14Config } from '#tables/readers/Activity14Config'
import { Activity20Config } from '#tables/readers/Activity20Config'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'
import { activity30Config } from '#tables/readers/activity30Config'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { ShopRMBConfig } from '#tables/readers/ShopRMBConfig'
import { StarSeasonConfig } from '#tables/readers/StarSeasonConfig'

/** true: the activity is shown. */
export type DisplayRule = (row: ActivityTypeData, info?: ActivityInfo) => boolean

const ALWAYS: keyof typeof rules = 'always_show'
const ONE_YUAN_GOODS = 9
/** Activity 39 is shown to those who have at most this much in its current phase. */
const MAX_PHASE_MONEY = 1000

const serverDate = () => ServerTime.instance.getServerDateValue()
const secondsLeft = (info?: ActivityInfo) => DateUtil.secondsLeft(info?.activityData.endTime ?? 0)
/** Whether an entry of the row's list isn't done yet. */
const hasUnfinished = (entries: object | undefined, isDone: (key: string) => unknown) => Object.keys(entries ?? {}).some((key) => !isDone(key))

const isNotExpired: DisplayRule = (row) => !row.isExpired
const hasOpenStar: DisplayRule = (row) => !row.isExpired && GlobalValue.userInfo.getModeData(GameModeID.free).maxStar >= (row.activityRuleArg?.openStar ?? 0)
const hasGoodsLeft = (id: number) => [1, 2].some((goods) => ActivityConfig.inst.canBuyLimitItem(id, goods))

/** The keys are the names in the table's column `displayRule`. */
const rules = {
  always_show: () => true,
  data_endTime: (_row, info) => secondsLeft(info) > 0,
  cfg_timeRange: (row) => row?.IsOpen === ACTIVITY_OPEN && row.startTimeMs <= serverDate() && serverDate() < row.endTimeMs,
  act_1: () => !getFirstChargeState().finish,
  act_3: () => !Activity3Config.inst.isReceivedAllReward(),
  // The role of the first day would be lost with the page.
  act_5: () => !NewPlayerTaskConfig.inst.finishAllTask() || !NewPlayerTaskConfig.inst.firstTaskHasGet(),
  act_8(row) {
    const { neiCeTime, firstLoginTime, gongCeTime } = row.activityRuleArg ?? {}
    const today = dayNumber()
    // The last test phase rewards only those who began to play before it.
    if (isDayWithin(today, neiCeTime?.[4])) return !isDayWithin(dayNumber(DateUtil.stampToDate(GlobalValue.userInfo.firstLoginTime)), firstLoginTime?.[4])
    return today >= gongCeTime?.startTime && hasTestPhaseGift(row.id)
  },
  act_11: () => !activityRecord(ActivityId.FactoryMap)?.reward && !!activityRecord(ActivityId.PalaceMap)?.reward,
  act_12: (_row, info) => info?.activityData.index === 1,
  act_13: () => ShopRMBConfig.inst.canBuyLimitItem(ONE_YUAN_GOODS),
  act_14() {
    const season = StarSeasonConfig.inst.curSeason
    return !!season && DateUtil.getDaysLeftByMilisecond(season.endTimeMs) <= Activity14Config.COUNTDOWN_DAYS
  },
  act_15: (_row, info) => info?.activityData.flag !== 1 && secondsLeft(info) > 0,
  act_18(row, info) {
    const tasks = info?.activityData.tasks
    return secondsLeft(info) >= 0 && (!tasks || hasUnfinished(row.activityRuleArg?.tasks, (task) => tasks[task]?.finish === 1))
  },
  act_19: isNotExpired,
  act_20: () => !Activity20Config.inst.finishAllTask(),
  act_21: () => hasGoodsLeft(21),
  act_22: () => hasGoodsLeft(22),
  act_23(row, info) {
    const { stopRefreshDate, overDate } = row.activityRuleArg
    const isUntil = (date: string) => dayNumber() <= dayNumber(row.getDateObj(date, '-'))
    return isUntil(stopRefreshDate) || (isUntil(overDate) && info?.activityData.canOpen === 1)
  },
  act_25(row, info) {
    const { freeInfo, buyInfo } = row.activityRuleArg ?? {}
    const { reward, isBuy } = info?.activityData ?? {}
    return secondsLeft(info) >= 0 && (hasUnfinished(freeInfo, (index) => reward?.[index]) || hasUnfinished(buyInfo, (index) => isBuy?.[index]))
  },
  act_29: isNotExpired,
  act_30(row, info) {
    const taken = new CharBitOperation(info?.activityData.rbit)
    return serverDate() <= row.playerTime.end.getTime() && !activity30Config.inst.dicList.every(({ bonus, level }) => bonus && taken.GetBit(level - 1))
  },
  act_35: () => !activityRecord(ActivityId.PalaceMap)?.reward,
  act_36: isNotExpired,
  act_39: (row, info) => !row.isExpired && !!row.activityRuleArg && (info?.activityData.moneys?.[row.activityRuleArg.phase] ?? 0) <= MAX_PHASE_MONEY,
  act_40: hasOpenStar,
  act_43: hasOpenStar,
  act_44: hasOpenStar,
} satisfies Record<string, DisplayRule>

/** Decides which activities the activity centers list. Icons, popups and shared activities use the same rules. */
export const ActivityCenterDisplayRule = {
  ...(rules as Record<keyof typeof rules, DisplayRule>),

  isRule(name: string): name is keyof typeof rules {
    return Object.hasOwn(rules, name)
  },

  /** Applies the rule of that name to the player's record. Activities with an unknown rule are hidden. */
  passes(name: string, row: ActivityTypeData): boolean {
    return this.isRule(name) && this[name](row, MVCMgr.activityProxy.getActivityData(row.activityID))
  },

  /** true: the center doesn't show the activity, whatever its own rule says. */
  commBlockRule(row: ActivityTypeData, _info: ActivityInfo | undefined, moduleType: ActivityModuleType): boolean {
    if (row.IsOpen !== ACTIVITY_OPEN || row.moduleType !== moduleType || !row.displayRule) return true
    if (row.platOttarShow && !Config.isShowPlatOttar) return true
    // What is paid before its first day or after its last one wouldn't count.
    if (row.displayRule !== ALWAYS && !row.isUnderway) return true
    return !!GlobalValue.userInfo && GlobalValue.userInfo.maxRoleLevel < row.level
  },

  /** true: the activity is listed without checking its own rule. At present there is none. */
  commApproveRule(_row: ActivityTypeData, _info: ActivityInfo | undefined): boolean {
    return false
  },
}

declare module '#common/above' {
  interface Above {
    ActivityCenterDisplayRule: typeof ActivityCenterDisplayRule
  }
}
above.ActivityCenterDisplayRule = ActivityCenterDisplayRule
