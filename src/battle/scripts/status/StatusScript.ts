import type { StatusInfo } from '#battle/comps/StatusInfo'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

/** A script on the role that has the status, with the status's live record. The script's end never ends the status. */
export class StatusScript<Param = unknown> extends LastingScript<Param, StatusInfo | null, RoleEntity> {
  /** The effect goes when the status ends. */
  protected handToStatus(effect: CoreEntity | undefined): void {
    const status = this.m_pExData
    if (!effect || !status) return
    if (status.startEffectKey) effect.key = status.startEffectKey + EcsDefine.SUB_SPLITE + effect.key
    else status.startEffectKey = effect.key
  }
}
