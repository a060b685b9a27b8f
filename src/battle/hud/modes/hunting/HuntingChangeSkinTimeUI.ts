/*
 * Replaces the inherited source of the remaining time while no round has begun; showing and hiding
 * stay with the base class.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleHuntingChangeSkinTimeUI } from '#battle/hud/modes/hunting/BattleHuntingChangeSkinTimeUI'
import { prepareTime } from '#battle/hud/pieces/time'
import { passedTime } from '#common/BattleTime'
import { BattlePlugPkgName } from '#common/define/Enums'

/** The last seconds before a hider's disguise changes, and before the first round. */
export class HuntingChangeSkinTimeUI extends BattleHuntingChangeSkinTimeUI {
  private prepareTime: number | undefined

  protected override timeLeft(): number {
    if (CombatApi.battleProxy.huntingRoundNum > 0) return super.timeLeft()
    // Read at the first update that needs it, then kept.
    this.prepareTime ??= prepareTime()
    // Stays at 0 when the preparation is over but the round number hasn't changed yet: 10000 -
    // 10400 would be -400.
    return Math.max(0, this.prepareTime - passedTime())
  }
}

bindToBattleUi(HuntingChangeSkinTimeUI, BattlePlugPkgName.HuntingUI, 'HuntingChangeSkinTimeUI')
