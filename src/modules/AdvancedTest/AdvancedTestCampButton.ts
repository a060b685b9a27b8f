import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'

/** The card of a camp. Its emblem grows when it is chosen, and shrinks when the other is. */
export class AdvancedTestCampButton extends FuiButton {
  replay(soundId: number): void {
    const emblem = this.getChild<FuiComponent>('btnTestIcon')
    for (const name of ['t0', 't1']) emblem.getTransition(name).stop()
    emblem.getTransition(this.selected ? 't0' : 't1').play()
    if (this.selected) SoundMgr.instance.playEffect(soundId)
  }
}
