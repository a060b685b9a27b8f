/*
 * Plays a sound and a short animation with the gained amount, then removes itself.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import type { ExpGain } from '#widgets/hints/hintParts'
import { placeAt, playIn, playSound, QueueTurns } from '#widgets/hints/hintParts'

/** Shows how much experience the season pass has gained. */
export class PassCheckExpCom extends FuiComponent {
  private readonly turns = new QueueTurns()

  initData({ addExp }: ExpGain, point?: Vec2 | null, cookie?: number): void {
    this.turns.hold(cookie)
    playSound(SoundEnum.Exp_Use)
    placeAt(this, point)
    this.getChild('labAdd').text = `+${addExp}`
    // The turn ends with the animation and not before, so the next popup in the queue doesn't
    // cover this one.
    playIn(this, () => {
      this.removeFromParent()
      this.turns.end()
    })
  }
}
