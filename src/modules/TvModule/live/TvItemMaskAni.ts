/*
 * Plays a clip that is hidden before and after. When it ends, done lets the card switch its own
 * page back.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'

/** The flicker over a card that has been refreshed. */
export class TvItemMaskAni extends MyFuiComponent {
  private maskMc!: FuiMovieClip

  override onConstruct(): void {
    super.onConstruct()
    this.maskMc.visible = false
  }

  playMaskAni(done: () => void): void {
    this.maskMc.visible = true
    this.maskMc.playFrames(0, -1, 1, () => {
      this.maskMc.visible = false
      done()
    })
  }
}
