import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { EffectEntity } from '#battle/ecs/CoreEntity'

/** An effect that a script has made and looks after. It may end by itself at any time, and its pooled entity then serves another. */
export class HeldEffect {
  /** From `create` to `remove`, also when the effect has ended or is not for this viewer. */
  isWanted = false
  private made: EffectEntity | undefined
  private hashCode = ''

  /** Nothing once the effect has ended. */
  get entity(): EffectEntity | undefined {
    return this.made?.isAlive && this.made.hashCode === this.hashCode ? this.made : undefined
  }

  /** In place of the one that it holds. */
  create(id: number | undefined, record: EffectRecord): this {
    this.remove()
    this.isWanted = true
    this.made = CombatApi.creator.createEffect(id, record)
    this.hashCode = this.made?.hashCode ?? ''
    return this
  }

  show(isShown: boolean): void {
    const { entity } = this
    if (!entity || entity.visibleComp.visibleBool.hasFlag(this) !== isShown) return
    entity.visibleComp.visibleBool.setFlagValue(this, isShown)
    // A follower copies its target's visibility, which would override the reason.
    if (!entity.followComp || !entity.effectComp?.typeData.follwVisible) return
    entity.followComp.flowVisible = isShown
    entity.visibleComp.mustVisible = -1
  }

  remove(): void {
    const { entity } = this
    this.isWanted = false
    this.made = undefined
    if (entity) CombatApi.creator.removeEntity(entity)
  }
}
