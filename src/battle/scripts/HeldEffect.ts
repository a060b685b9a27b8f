import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/scripts/Held'

/** An effect that a script has made, and shows or hides. It may end by itself at any time. */
export class HeldEffect extends Held<EffectEntity> {
  /** From `create` to `remove`, also when the effect has ended or is not for this viewer. */
  isWanted = false

  /** In place of the one that it holds. */
  create(id: number | undefined, record: EffectRecord): this {
    this.remove()
    this.isWanted = true
    this.hold(CombatApi.creator.createEffect(id, record))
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

  override remove(): void {
    this.isWanted = false
    super.remove()
  }
}
