import { ActivityId } from '#common/define/Enums'
import { activityRecord } from '#tables/activityRecord'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { TableFormula } from '#tables/TableFormula'

/** What the activity keeps that pays back for what was recharged while it ran. */
export interface RebateRecord {
  /** Yuan by phase. */
  moneys?: Record<number, number>
  /** 1: the vouchers are claimed. */
  flag?: number
}

export function rebateRecord(): RebateRecord {
  return (activityRecord(ActivityId.Rebate) ?? {}) as RebateRecord
}

export function rebateRules(): { phase?: number; script?: unknown; gongCeTime?: { startTime: number } } {
  return ActivityConfig.inst.getTypeData(ActivityId.Rebate)?.activityRuleArg ?? {}
}

/** For what was paid in one phase. */
export function rebateOf(yuan: number): number {
  return TableFormula.compile(rebateRules().script)?.call(yuan) ?? 0
}

export function paidByPhase(): number[] {
  return Object.values(rebateRecord().moneys ?? {})
}
