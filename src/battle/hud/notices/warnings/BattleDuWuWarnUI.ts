/*
 * Looks up the followed role on every update and turns its standing in fog into the inherited
 * start and stop calls.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleBaseWarnUI } from '#battle/hud/notices/warnings/BattleBaseWarnUI'
import { standsInFog } from '#battle/hud/pieces/fog'
import { BattlePlugPkgName } from '#common/define/Enums'

/** Shown while the role stands in the poison fog. */
export class BattleDuWuWarnUI extends BattleBaseWarnUI {
  private roleKey = ''

  override setEntity(entity: CoreEntity | null): void {
    this.roleKey = entity?.key ?? ''
  }

  /**
   * Both calls may be repeated each frame, because the base class ignores a start while blinking
   * and a stop already pending. A role that isn't found counts as outside.
   */
  override OnEcsUpdate(): void {
    const role = CombatApi.creator.getEntity(this.roleKey)
    if (role && standsInFog(role)) this.startTransition()
    else this.stopTransition()
  }
}

bindToBattleUi(BattleDuWuWarnUI, BattlePlugPkgName.BattleGroundUI, 'BattleGroundWarnUI')
