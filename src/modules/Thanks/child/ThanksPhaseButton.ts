/*
 * Gives the title one of two fonts by whether the tab is selected, on changes of its controller
 * and once at construction for the initial state.
 */
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiTextField } from '#platform/ui/FuiTextField'

export class ThanksPhaseButton extends FuiButton {
  override onConstruct(): void {
    super.onConstruct()
    const chooseFont = () => {
      this.getChild<FuiTextField>('title').font = `ui://Thanks/phase_fnt_${this.selected ? 2 : 1}`
    }
    this.getController('button').onChanged(chooseFont)
    chooseFont()
  }
}
