import { MainNotes } from '#common/define/MainNotes'
import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import { GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Greets a player who begins as the ghost. It goes when its voice is over, or at a tap once it has come in. */
export class GuideGhostStartUI extends GuideBaseComp {
  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.onTouch(this, 'touch-start', () => {
      if (this.getChild<FuiComponent>('ui').findTransition('t0')?.playing === false) this.finishIntro()
    })
  }

  override setData({ soundId }: ScreenParam): void {
    this.playSound(soundId, () => this.finishIntro())
  }

  private finishIntro(): void {
    if (!this.isDisposed) this.finish(MainNotes.GUIDE_GHOST_STARTMC_COMPLETE)
  }
}
