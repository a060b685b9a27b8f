import type { MoveInfo, StatusParams } from '#battle/define/snapshot'
import { BattleTime, passedTime } from '#common/BattleTime'
import { listOf } from '#tables/listOf'
import type { StatusTypeData } from '#tables/readers/StatusConfig'

/** The next step of `StatusSystem` for a status. */
export enum StatusStep {
  START,
  APPLY,
  /** The status has ended before its time. */
  BREAK,
  REMOVE,
}

/** One status of one role. Times are battle ms. */
export class StatusInfo {
  step = StatusStep.START
  /** The server's parameters. */
  condition: StatusParams | null | undefined = undefined
  /** 1: added by a push; 0: by a snapshot or by the client. */
  serverType = 0
  /** Added by a snapshot, so its start isn't heard. */
  isOld = false
  /** The key of the hero who has caused it. */
  addHeroUid = ''
  moveInfo: MoveInfo | undefined = undefined
  startEffectKey = ''
  /** The battle time at which the client added it. */
  addedTime = 0
  /** Whether the status's rules and scripts are in force. */
  isApplied = false

  constructor(
    readonly id: number,
    readonly statusTypeData: StatusTypeData | null,
  ) {}

  get rules(): readonly string[] {
    return listOf(this.statusTypeData?.clientRule)
  }

  get triggerHeroUid(): number {
    return Number(this.condition?.triggerHeroUid) || 0
  }

  get skillId(): number {
    return Number(this.condition?.skillId) || 0
  }

  get itemId(): number {
    return Number(this.condition?.itemId) || 0
  }

  /** The number of the status's layers. */
  get floor(): number {
    return Number(this.condition?.floor) || 0
  }

  get keepTime(): number {
    return this.condition?.keepTime ?? this.statusTypeData?.keepTime ?? 0
  }

  get statusProps(): NonNullable<StatusParams['statusProps']> {
    return this.condition?.statusProps ?? []
  }

  get statrTime(): number {
    const stamp = this.condition?.applyTime
    return stamp ? BattleTime.inst.changeToBattleTime(stamp) : this.addedTime
  }

  get endTime(): number {
    const stamp = this.condition?.endTime
    if (stamp === undefined) return this.statrTime + this.keepTime
    return stamp > 0 ? BattleTime.inst.changeToBattleTime(stamp) : Number.MAX_VALUE
  }

  /** By its row, or because the server says that it has no end. */
  get isforever(): boolean {
    return this.endTime === Number.MAX_VALUE || (!this.condition?.endTime && !!this.statusTypeData?.isforever)
  }

  /** Despite its name: the whole length, in seconds. */
  get reamainTime(): number {
    return Math.floor((this.endTime - this.statrTime) / 1000)
  }

  /** Whether the client ends it by itself when its time is over. */
  get isClient(): boolean {
    return this.condition?.isClientRemove ?? this.statusTypeData?.isClient ?? false
  }

  checkIsEnd(graceMs = 300): boolean {
    return !!this.statusTypeData && !this.isforever && passedTime() - graceMs >= this.endTime
  }
}
