import type { EffectRecord } from '#battle/comps/EffectComp'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { LastingScript } from '#battle/scripts/LastingScript'

/** A script on an effect, with the record that the effect was made from. `Extra` is what the effect's maker adds to that. */
export class EffectScript<Param = unknown, Extra = unknown> extends LastingScript<Param, EffectRecord & Extra, EffectEntity> {
  /** Nothing once it has gone. */
  protected get source(): CoreEntity | undefined {
    return this.m_pEntity.effectComp?.source ?? undefined
  }

  protected get followed(): CoreEntity | undefined {
    return this.m_pEntity.followComp?.target
  }
}

/** Hides the effect by its alpha, so that the skeleton plays on, and so that the copied visibility of a follower doesn't matter. */
export function veil(effect: EffectEntity | undefined, reason: string, isHidden: boolean): void {
  const alphas = effect?.displayComp.alphaInt
  if (isHidden) alphas?.setFlagValue(reason, 0)
  else alphas?.unflag(reason)
}
