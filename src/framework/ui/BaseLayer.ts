import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'

export class BaseLayer extends FuiComponent {
  /** Whatever popup the root shows. */
  hidePopup(): void {
    FuiRoot.inst.hidePopup()
  }
}
