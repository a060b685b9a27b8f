/*
 * Fills a rescue bar from its starting percentage to 100, worked out anew in each update from the
 * battle clock and the start time that `setData` stores. Without the `bar` flag nothing is filled.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { passedTime } from '#common/BattleTime'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { selectPage } from '#widgets/selectPage'

interface Rescue {
  /** Percent at the start. */
  progress: number
  /**
   * In the unit of the battle clock; 0 or less shows a full bar at once.
   */
  totalTime: number
  /** 1 if the rescuer is known. */
  bar?: number
  startTime?: number
}

/** The bar over a downed human who is being rescued. */
export class RescueUI extends BaseBattleUI<Rescue> {
  private startTime = 0

  override setData(rescue: Rescue | null): void {
    super.setData(rescue)
    this.startTime = rescue?.startTime ?? passedTime()
    selectPage(this, 'c1', !!rescue?.bar)
    this.getTransition('t0').play()
  }

  override OnEcsUpdate(): void {
    if (!this.m_pData?.bar) return
    const { progress, totalTime } = this.m_pData
    const share = totalTime > 0 ? (passedTime() - this.startTime) / totalTime : 1
    // From 20 percent, half of the time covers half of the missing 80: 20 + 80 * 0.5 = 60.
    this.getChild<FuiProgressBar>('bar').value = Math.min(100, Math.floor(progress + (100 - progress) * share))
  }
}

bindToBattleUi(RescueUI, BATTLE_UI, 'RescueUI')
