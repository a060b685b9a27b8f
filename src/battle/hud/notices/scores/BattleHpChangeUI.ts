/*
 * Plays a signed number once, takes itself off its parent and then tells the caller. The end of
 * the transition and a timer of 1.5 seconds lead to the same closing step, so the caller gets its
 * answer even if the transition does not finish.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { signed } from '#battle/hud/notices/pieces/views'
import type { FloatingChange } from '#battle/skins/RoleAniSkin'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { selectPage } from '#widgets/selectPage'

const MAX_SHOWN_MS = 1500

/** A change of health or points, as a number that floats up from a role. */
export class BattleHpChangeUI extends FuiComponent implements FloatingChange {
  private timer: TimerId = 0

  /** `done` is called once, when the number has left the screen. */
  setData(value: number, done: () => void): void {
    const field = this.getChild<FuiTextField>('txt')
    // Written as "not above 0", so a change of exactly 0 gets the same page and font as a loss.
    selectPage(this, 'c1', !(value > 0))
    field.font = FuiPackage.itemUrl(BATTLE_UI, value > 0 ? 'addHpFont' : 'subHpFont')
    field.text = signed(value)
    const float = this.getTransition('t0')
    // Whichever of the two comes first ends the other. The widget leaves its parent before `done`
    // runs, so the caller gets it back detached.
    const finish = (): void => {
      CombatApi.scope.cancel(this.timer)
      float.stop()
      this.removeFromParent()
      done()
    }
    float.play(finish)
    this.timer = CombatApi.scope.once(finish, MAX_SHOWN_MS)
  }

  override dispose(): void {
    // Disposing in mid-flight also drops the pending timer, so `done` is not called from it
    // afterwards.
    CombatApi.scope.cancel(this.timer)
    super.dispose()
  }
}

bindToBattleUi(BattleHpChangeUI, BATTLE_UI, 'HPChangeComp')
