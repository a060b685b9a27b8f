import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/scripts/Held'

/** An effect that a script has made, and shows or hides. It may end by itself at any time. */
export class HeldEffect extends Held<EffectEntity> {
  /** True from `create` to `remove`, also when the effect has ended or isn't shown to this viewer. */
  isWanted = false

  /** Replaces the effect that it holds. */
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
    // An effect that follows copies its target's visibility, which would override this reason.
    if (!entity.followComp || !entity.effectComp?.typeData.follwVisible) return
    entity.followComp.flowVisible = isShown
    entity.visibleComp.mustVisible = -1
  }

  override remove(): void {
    this.isWanted = false
    super.remove()
  }
}
