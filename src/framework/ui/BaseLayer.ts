import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'

export class BaseLayer extends FuiComponent {
  /** Closes any popup of the root. */
  hidePopup(): void {
    FuiRoot.inst.hidePopup()
  }
}
