import { StatusInfo, StatusStep } from '#battle/comps/StatusInfo'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Id, MoveInfo, StatusParams } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { passedTime } from '#common/BattleTime'
import { StatusDefine } from '#common/define/StatusDefine'
import { StatusConfig } from '#tables/readers/StatusConfig'

/** A status that is cleared with more time left was interrupted. */
const ON_TIME_MS = 50

/** While a role has the status `myStatusId`, its player sees all roles with `statusId`: those of his own camp (1) or of other camps (0). */
export interface StatusPair {
  camp: number
  statusId: number
  myStatusId: number
}

/** The statuses of a role. Changes can be read at once. Their effects, scripts and rules begin and end in the next run of `StatusSystem`. */
export class StatusComp extends BaseComponent {
  static override readonly field = 'statusComp'
  static readonly APPLY = StatusStep.APPLY

  /** By rising id. A new list for each change, so that statuses can be added and removed while it is walked. */
  statusList: readonly StatusInfo[] = []
  readonly statusDic = new Map<number, StatusInfo>()
  /** Ended statuses whose effects and scripts `StatusSystem` has still to end. */
  readonly ended: StatusInfo[] = []
  statusPairVisivle: readonly StatusPair[] = []
  private readonly rules = new Set<string>()

  /** Despite its name: whether a status hides the role from others. */
  get isVisible(): boolean {
    return this.rules.has(StatusDefine.STATUS_TYPE_VISIBLE) || this.rules.has(StatusDefine.STATUS_TYPE_VISIBLE_CAMP)
  }

  getBuff(id: number): StatusInfo | undefined {
    return this.statusDic.get(Number(id))
  }

  hasStatus(id: number): boolean {
    return this.statusDic.has(Number(id))
  }

  hasStatusByStausType(type: number): boolean {
    for (let i = 0; i < this.statusList.length; i++) if (this.statusList[i].statusTypeData?.statusType === type) return true
    return false
  }

  hasClientRuleType(rule: string): boolean {
    return this.rules.has(rule)
  }

  /** Adds a status. If the role already has it, it starts again. */
  addStatus(id: number, params?: StatusParams | null, adderKey: Id | null = '', serverType = 0, push?: object): StatusInfo {
    const status = this.updateStatus(id, params)
    status.step = StatusStep.START
    status.addHeroUid = String(adderKey || this.entity.key)
    status.serverType = serverType
    status.isOld = false
    status.addedTime = passedTime()
    status.moveInfo = (push as { moveInfo?: MoveInfo } | undefined)?.moveInfo
    return status
  }

  updateStatus(id: number, params?: StatusParams | null): StatusInfo {
    const status = this.getBuff(id) ?? this.create(Number(id))
    status.condition = params
    return status
  }

  removeStatus(id: number, params?: StatusParams | null): StatusInfo | undefined {
    const status = this.getBuff(id)
    if (!status) return undefined
    if (params?.terminus) status.condition = Object.assign(status.condition ?? {}, { terminus: params.terminus })
    const isBroken = params?.isBreak || params?.skillId || status.endTime - passedTime() > ON_TIME_MS
    status.step = isBroken ? StatusStep.BREAK : StatusStep.REMOVE
    this.statusDic.delete(status.id)
    this.ended.push(status)
    this.review()
    return status
  }

  removeAllStatus(): void {
    for (const { id } of this.statusList) this.removeStatus(id)
  }

  private create(id: number): StatusInfo {
    if (!id) throw new Error(`StatusComp: a status without an id for ${this.entity.key}`)
    const status = new StatusInfo(id, StatusConfig.inst.getTypeData(id))
    status.addHeroUid = this.entity.key
    status.addedTime = passedTime()
    this.statusDic.set(id, status)
    this.review()
    return status
  }

  private review(): void {
    this.statusList = [...this.statusDic.values()].sort((a, b) => a.id - b.id)
    this.rules.clear()
    for (const status of this.statusList) for (const rule of status.rules) this.rules.add(rule)
    // This rule is applied at once, not in the next run of `StatusSystem`, because the frame that brings or ends it depends on it.
    this.entity.roleMoveComp?.moveTypeBoo.setFlagValue(CombatDefine.FORBID_MOVE_STATUS, !this.rules.has(StatusDefine.STATUS_TYPE_NO_MOVE))
  }
}
