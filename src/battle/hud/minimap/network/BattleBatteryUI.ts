/*
 * Turns the host's battery reading into pages of the controllers "level" and "charging", at once
 * on init and then every 15 seconds until dispose cancels the timer.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { Log } from '#common/Log'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

/** ms */
const REFRESH_INTERVAL = 15_000
const CHARGING = 1

/** The charge of an Android phone, in quarters. */
export class BattleBatteryUI extends FuiComponent {
  private refreshTimer: TimerId = 0

  init(): void {
    // A repeated init replaces the running timer, so there is never a second one that dispose
    // couldn't cancel.
    CombatApi.scope.cancel(this.refreshTimer)
    this.refreshTimer = CombatApi.scope.every(() => this.updateStatus(), REFRESH_INTERVAL)
    this.updateStatus()
  }

  updateStatus(): void {
    if (this.isDisposed || !this.parent) return
    const battery = OpenTarnApi.getBatteryStatusInfo()
    if (!battery) {
      Log.w(this.packageItem?.name, '没有获取到电量信息')
      return
    }
    // 55 of 100 gives 2.2 and so page 2; a full battery gives 4 and is held at 3. The "|| 0" turns
    // the NaN of 0 / 0 into page 0.
    selectPage(this, 'level', Math.max(0, Math.min(3, Math.trunc((battery.level / battery.scale) * 4) || 0)))
    selectPage(this, 'charging', battery.status === CHARGING)
  }

  override dispose(): void {
    CombatApi.scope.cancel(this.refreshTimer)
    super.dispose()
  }
}

bindToBattleChild(BattleBatteryUI, 'UISkin', 'battery')
