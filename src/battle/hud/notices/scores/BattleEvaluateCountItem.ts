/*
 * Draws the progress of one countdown between two frames as the fill of a ring, with an optional
 * light that turns along with it.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import type { EvaluateCountdownPush } from '#battle/define/pushes'
import { BattleTime } from '#common/BattleTime'
import { BattlePlugPkgName } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'

/** A ring that fills until its points are earned. */
export class BattleEvaluateCountItem extends FuiComponent {
  private countdown: EvaluateCountdownPush | null = null
  /**
   * NaN equals nothing, so the first `update` is certain to draw.
   */
  private value = Number.NaN

  setData(countdown: EvaluateCountdownPush): void {
    this.countdown = countdown
    this.getChild('numTxt').text = countdown.addScore === undefined ? '' : `+${countdown.addScore}`
    this.update()
  }

  update(): void {
    if (!this.countdown) return
    const { startFrameId, finishFrameId } = this.countdown
    // From frame 100 to 200, frame 150 gives 0.5. `|| 0` catches 0 / 0, when start and finish are
    // both the current frame.
    const value = Math.min(1, (BattleTime.inst.frameID - startFrameId) / (finishFrameId - startFrameId) || 0)
    if (value === this.value) return
    this.value = value
    // Before the start frame the value is negative; the ring is then empty and the light hidden.
    this.getChild<FuiImage>('img').fillAmount = Math.max(0, value)
    const light = this.findChild('light')
    if (!light) return
    light.visible = value > 0
    light.rotation = -360 * value
  }
}

bindToBattleUi(BattleEvaluateCountItem, BattlePlugPkgName.HuntingUI, 'EvaluateCountItem')
