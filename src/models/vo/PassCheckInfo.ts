import { ByteTool } from '#common/ByteTool'
import type { Flag } from '#models/vo/userRecords'

export interface PassTask {
  num: number
  finish?: Flag
}

/** The player's season pass. */
export class PassCheckInfo {
  exp = 0
  /** What the last update brought. */
  addExp = 0
  level = 1
  /** The season's number. */
  vs = 1
  week = 1
  /** By week, then by task. */
  weekTask: Record<number, Record<number, PassTask>> = {}
  refreshCnt = 0
  /** Whether this week's sign-in reward was taken. */
  flag: Flag = 0
  /** The advanced pass is bought. */
  adv: Flag = 0
  weekExp = 0
  /** By task. */
  challengeTask: Record<number, PassTask> = {}
  /** Flags of the levels whose reward is taken. */
  lvReward = ''
  expDiff = 0
  humanStar = 0
  ghostStar = 0
  lastHumanStar = 0
  lastGhostStar = 0
  /** How often, by exchange. */
  exchangeLimit: Record<number, number> | undefined
  /** How often, by task. */
  weekTaskFinishCnt: Record<number, number> | undefined

  /** 1: the level's reward is taken. */
  getLeReward(level: number): number {
    return ByteTool.getBytesBit(this.lvReward, level)
  }
}
