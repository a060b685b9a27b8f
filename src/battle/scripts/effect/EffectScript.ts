import type { EffectRecord } from '#battle/comps/EffectComp'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

/** A script on an effect. It gets the record with which the effect was created. `Extra` are additional fields of that record. */
export class EffectScript<Param = unknown, Extra = unknown> extends LastingScript<Param, EffectRecord & Extra, EffectEntity> {
  /** undefined after the source was removed. */
  protected get source(): CoreEntity | undefined {
    return this.m_pEntity.effectComp?.source ?? undefined
  }

  protected get followed(): CoreEntity | undefined {
    return this.m_pEntity.followComp?.target
  }
}

/** Hides the effect by its alpha. So its skeleton goes on playing, and an effect that copies its target's visibility is hidden, too. */
export function setTransparent(effect: EffectEntity | undefined, reason: string, isHidden: boolean): void {
  const alphas = effect?.displayComp.alphaInt
  if (isHidden) alphas?.setFlagValue(reason, 0)
  else alphas?.unflag(reason)
}
