import { RoleNode } from '#battle/comps/nodes'
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { StatusStep } from '#battle/comps/StatusInfo'
import { CombatApi } from '#battle/context/CombatApi'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { createEffect } from '#battle/world/create/effects'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { StatuseUpdateMgr } from '#battle/world/systems/StatuseUpdateMgr'
import { guard } from '#platform/engine/current'
import { listOf } from '#tables/listOf'

/** Starts and ends the effects, rules and scripts of statuses. */
export class StatusSystem extends NodeSystem<RoleNode> {
  protected readonly nodeClass = RoleNode
  private viewedHash = ''

  protected updateNode({ entity: role }: RoleNode): void {
    const { statusComp: statuses } = role
    // Ended statuses come first, because a status may have ended and begun again since the last run.
    for (let status = statuses.ended.shift(); status; status = statuses.ended.shift()) this.end(role, status)
    const { statusList } = statuses
    for (let i = 0; i < statusList.length && role.isAlive; i++) {
      const status = statusList[i]
      if (status.step === StatusStep.START) this.start(role, status)
      else if (status.isClient && status.checkIsEnd()) CombatApi.link.statuses.clearStatusByPrompt(statuses.removeStatus(status.id), role)
    }
    if (role !== CombatApi.viewEntity || role.hashCode === this.viewedHash) return
    this.viewedHash = role.hashCode
    StatuseUpdateMgr.viewed(role)
  }

  private start(role: RoleEntity, status: StatusInfo): void {
    const { statusTypeData: row } = status
    status.step = StatusStep.APPLY
    status.isApplied = true
    this.engine.removeEntityByGroup(status.startEffectKey)
    StatuseUpdateMgr.apply(role, status)
    status.startEffectKey = createEffect(row?.startEffect, { source: role, data: status, isOld: status.isOld })?.key ?? ''
    for (const { name } of listOf(row?.clientScriptList)) detach(role, status, name)
    role.scriptComp.addScripts(row?.clientScriptList, status)
  }

  private end(role: RoleEntity, status: StatusInfo): void {
    const { statusTypeData: row } = status
    guard(() => createEffect(status.step === StatusStep.BREAK ? row?.breakEffect : row?.endEffect, { source: role, data: status }))
    StatuseUpdateMgr.revert(role, status)
    for (const { name } of listOf(row?.clientScriptList)) detach(role, status, name)
    this.engine.removeEntityByGroup(status.startEffectKey)
    status.startEffectKey = ''
    status.isApplied = false
  }
}

/** Removes the script, unless another status has attached one of that name meanwhile. */
function detach({ scriptComp: scripts }: RoleEntity, status: StatusInfo, name: string | number): void {
  if (scripts.getScript(name)?.m_pExData === status) scripts.removeScript(name)
}
