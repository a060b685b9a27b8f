/** The entries of the guide, by their ids in the table. */

import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'
import type { RewardGuideState, RewardGuideTypeData } from '#tables/readers/RewardGuideConfig'

/** Pages of a row's "state". */
export enum RowPage {
  LOOK,
  CLAIM_ELSEWHERE,
  CLAIM_HERE,
  CLAIMED,
  UNREACHED,
}

interface Entry {
  logWord: string
  /** The row has no bar and only shows `content0`. */
  isPlain?: boolean
  /** true: the entry only opens a screen and can never be claimed. */
  isSignpost?: boolean
  /** Leads to where the reward is claimed; false: that isn't possible, and a toast has said why. Rows without `jump` are claimed in the guide. */
  jump?(row: RewardGuideTypeData): unknown
}

const CLAIM_BUTTON = 2

const toActivity = (id: ActivityId) => () => ActivityMgr.openActivity(id)
const toLoginRewards = () => ModuleMgr.openModule(UIDefine.SevenDaysLogin)

function isRunning(id: number): boolean {
  const row = ActivityConfig.inst.getTypeData(id)
  return row?.IsOpen === ACTIVITY_OPEN && row.isUnderway
}

const isListed = (id: number) => isRunning(id) && MVCMgr.activityProxy.getAllActivityInCenter().some((row) => row.id === id)

function toMapIfOpen(isOpen: (id: number) => boolean, otherwise: string): Entry['jump'] {
  return ({ arg: { id } }) => {
    const mayGo = isOpen(id)
    if (mayGo) ActivityMgr.openActivity(id)
    else Toasts.show(otherwise)
    return mayGo
  }
}

export const entries: Record<number, Entry | undefined> = {
  1: { logWord: '红月', jump: toActivity(ActivityId.RoleGoals) },
  2: { logWord: '采苓' },
  3: { logWord: '司禇' },
  4: { logWord: '芷妍' },
  5: { logWord: '祁翔', jump: toActivity(ActivityId.NewPlayerTasks) },
  6: { logWord: '新地图-地宫', jump: toMapIfOpen(isRunning, '活动未开启') },
  7: { logWord: '新地图-工厂', jump: toMapIfOpen(isListed, '地宫地图开放后，解锁工厂地图开启') },
  8: { logWord: '第2日登陆', isPlain: true, jump: toLoginRewards },
  9: { logWord: '第4日登陆', isPlain: true, isSignpost: true, jump: () => ModuleMgr.openModule(UIDefine.Trailer) },
  10: { logWord: '第8日登陆', isPlain: true, jump: toLoginRewards },
  11: { logWord: '新地图-工厂', isPlain: true, isSignpost: true, jump: ({ arg }) => ActivityMgr.openActivity(arg.id) },
}

export function isReached({ progressValue, progressMax }: RewardGuideState): boolean {
  return progressValue > 0 && progressValue >= progressMax
}

export function pageOf(state: RewardGuideState, btn: number): RowPage {
  const claimsHere = btn === CLAIM_BUTTON
  if (state.showGoReceive) return RowPage.CLAIM_ELSEWHERE
  if (!isReached(state)) return claimsHere ? RowPage.UNREACHED : RowPage.LOOK
  if (state.showLook) return RowPage.LOOK
  if (state.isReceivedReward) return RowPage.CLAIMED
  return claimsHere ? RowPage.CLAIM_HERE : RowPage.CLAIM_ELSEWHERE
}

/** The reward's bit in `oldRewardGuide`: the rewards that could be claimed when the guide was last opened. */
export const bitOf = (id: number) => 1 << (id - 1)
