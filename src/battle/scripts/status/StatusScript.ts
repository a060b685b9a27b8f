import type { StatusInfo } from '#battle/comps/StatusInfo'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

/** A script on a role with a status. It gets the record of the status, which may change. The end of the script doesn't end the status. */
export class StatusScript<Param = unknown> extends LastingScript<Param, StatusInfo | null, RoleEntity> {
  /** Lets the effect be removed at the end of the status. */
  protected removeWithStatus(effect: CoreEntity | undefined): void {
    const status = this.m_pExData
    if (!effect || !status) return
    if (status.startEffectKey) effect.key = status.startEffectKey + EcsDefine.SUB_SPLITE + effect.key
    else status.startEffectKey = effect.key
  }
}
