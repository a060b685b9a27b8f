/** Which decorations the player has, and what he can do about the others. */
import { DateUtil } from '#common/DateUtil'
import { FrameType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import { TableFormula } from '#tables/TableFormula'

/** The `state` of rows that the player can't get with a button. */
const OUT_OF_REACH = 5

export const DECORATION_KINDS = {
  [FrameType.Head]: { name: '头像框', wornIn: 'headFrameID' },
  [FrameType.Chat]: { name: '聊天气泡', wornIn: 'chatFrameID' },
  [FrameType.Barrage]: { name: '比赛弹幕', wornIn: 'raceFrameID' },
  [FrameType.ChatColor]: { name: '聊天颜色', wornIn: 'chatContentFrameID' },
  [FrameType.Flow]: { name: '流景', wornIn: 'backgroundFrameID' },
  [FrameType.paint]: { name: '绘卷', wornIn: 'emakiFrameID' },
} as const

export enum FrameLock {
  Owned,
  Locked,
  /** Locked, but the player has the item that unlocks it. */
  Unlockable,
}

/** Pages of a page's "state". */
export enum FrameAction {
  Get,
  Wear,
  Worn,
  Ended,
  Unlock,
  None,
}

export interface FrameInfo {
  data: FrameTypeData
  leftDays: number
  isLocked: FrameLock
  dayStr: string
}

export function getFrameInfo(data: FrameTypeData): FrameInfo {
  const record = GlobalValue.userInfo.frames[data.id]
  const isTimed = record && !record.forever
  const leftDays = isTimed ? DateUtil.daysLeft(record.endTime ?? 0) + (record.day ?? 0) : 0
  const days = leftDays || data.time
  const isOwned = data.isDefault || record?.forever || leftDays > 0
  const lock = data.itemID && MVCMgr.itemProxy.getCanItemTotalAmount(data.itemID) > 0 ? FrameLock.Unlockable : FrameLock.Locked
  return { data, leftDays, isLocked: isOwned ? FrameLock.Owned : lock, dayStr: days ? `${days}天` : '永久' }
}

export function isFrameUsed({ id, type }: FrameTypeData): boolean {
  return GlobalValue.userInfo[DECORATION_KINDS[type as FrameType].wornIn] === id
}

export function isFrameNew({ id }: FrameTypeData): boolean {
  return !!GlobalValue.userInfo.frames[id]?.new
}

/** The worn one, then those that are owned, the new ones first. */
export function compareFrames(a: FrameInfo, b: FrameInfo): number {
  const first = (holds: (info: FrameInfo) => boolean) => Number(holds(b)) - Number(holds(a))
  return first(({ data }) => isFrameUsed(data)) || first(({ isLocked }) => !isLocked) || first(({ data }) => isFrameNew(data)) || a.data.id - b.data.id
}

export function isFrameListed({ showScript }: FrameTypeData): boolean {
  return !showScript || !!evaluate(showScript)
}

export function actionFor({ data, isLocked }: FrameInfo): FrameAction {
  if (isLocked === FrameLock.Owned) return isFrameUsed(data) ? FrameAction.Worn : FrameAction.Wear
  if (isLocked === FrameLock.Unlockable) return FrameAction.Unlock
  if (data.endScript) return evaluate(data.endScript) === 1 ? FrameAction.Ended : FrameAction.Get
  return data.state === OUT_OF_REACH ? FrameAction.None : FrameAction.Get
}

/** Evaluates a condition of the table, like "return loginDay > 7;". Its variables are the keys of `facts`. */
function evaluate(condition: string): number | undefined {
  const { loginDay, noble, monthCard, weeklyCard, passCheck } = GlobalValue.userInfo
  const passOpen = Number(!!passCheck.vs && PassCheckSeasonConfig.inst.checkIsOpenSeason(passCheck.vs))
  const facts = { loginDay, monthCard, weeklyCard, nobleLevel: noble?.level ?? 0, passSeason: passCheck.vs ?? 0, passOpen }
  return TableFormula.compile([...Object.keys(facts), condition])?.call(...Object.values(facts))
}
