import { CombatApi } from '#battle/context/CombatApi'
import { passedTime } from '#common/BattleTime'
import { DateUtil } from '#common/DateUtil'
import { MapConfig } from '#tables/readers/MapConfig'

/** Seconds until a battle time, rounded up. */
export function secondsUntil(time: number): number {
  return Math.max(0, Math.ceil((time - passedTime()) / 1000))
}

/** "MM:SS" */
export function clockText(seconds: number): string {
  return DateUtil.formatTime(seconds, 2)
}

/** When the first round of a hunt begins. */
export function prepareTime(): number {
  return MapConfig.inst.getTypeData(CombatApi.sceneProxy.mapId)?.prepareTime ?? 0
}

/** Seconds that are left of a hunt's round, or of the preparation before the first. */
export function roundSecondsLeft(firstRoundAt: number): number {
  const { huntingRoundNum, huntingRoundFinishTime } = CombatApi.battleProxy
  return secondsUntil(huntingRoundNum > 0 ? huntingRoundFinishTime : firstRoundAt)
}
