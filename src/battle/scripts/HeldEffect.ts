import type { EffectRecord } from '#battle/comps/EffectComp'
import { CombatApi } from '#battle/context/CombatApi'
import { MustVisible } from '#battle/define/BattleEnums'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'

/** An effect that a script creates, shows and hides. It may end by itself at any time. */
export class HeldEffect extends Held<EffectEntity> {
  /** True between `create` and `remove`, even if the effect has ended or doesn't exist for this viewer. */
  isWanted = false

  /** Creates an effect, which replaces the present one. */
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
    // An effect that follows a target copies the target's visibility. That would override this reason for hiding.
    if (!entity.followComp || !entity.effectComp?.typeData.follwVisible) return
    entity.followComp.flowVisible = isShown
    // `FollowSystem` has already run in this tick, so a target behind a wall is considered here.
    entity.visibleComp.mustVisible = isShown && entity.followComp.target?.visibleComp?.visible === false ? MustVisible.Hidden : MustVisible.Free
  }

  override remove(): void {
    this.isWanted = false
    super.remove()
  }
}
