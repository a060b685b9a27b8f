import { BoxAniSkin } from '#battle/skins/BoxAniSkin'
import { app } from '#platform/engine/App'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import type { Slot } from '#platform/skeleton/Slot'

const STAGES = ['open1', 'open2', 'open3']
const STARS = ['star1', 'star2', 'star3']

/** 0 for an animation that opens nothing. */
const stageOpenedBy = (animation: string) => STAGES.indexOf(animation) + 1

/** A coffer, with a star for each stage that has been opened. */
export class CofferBoxAniSkin extends BoxAniSkin {
  protected override playAppear(): void {}

  override play(name: string, playTimes = -1): AnimationState | null {
    const stage = stageOpenedBy(name)
    // In browsers the new star lights up at the end. All others are set at once, because the coffer may come from a snapshot.
    if (stage) this.showStar(app.isNative ? stage : stage - 1)
    return super.play(name, playTimes)
  }

  protected override onPlayComplete(state: AnimationState): void {
    const stage = state.name === this.curretnAnimationName ? stageOpenedBy(state.name) : 0
    if (stage) {
      this.play(stage === STAGES.length ? 'openAll' : 'idle')
      this.showStar(stage)
    }
    super.onPlayComplete(state)
  }

  showStar(count: number): void {
    if (this.defers(this.showStar, count)) return
    for (const [i, name] of STARS.entries()) {
      const star = this.getSlot(name)
      if (!star) return
      this.slotVisable(star, i < count)
    }
  }

  slotVisable(slot: Slot, visible: boolean): void {
    if (app.isNative) slot.displayIndex = visible ? 0 : -1
    else slot.visible = visible
  }
}
