import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { leavesUnasked } from '#modules/TrainingGym/stored'
import type { FuiButton } from '#platform/ui/FuiButton'

/** The question before leaving a training, as a component. The gym's window asks with an alert, which stores the same mark. */
export class UiExitConfirm extends MyFuiComponent {
  /** Also has to remove this component. */
  onConfirmCallback: (() => void) | null = null
  private toggleNomore!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    const { width, height } = GlobalValue.getScreenSize()
    this.setSize(width, height)
  }

  @Click('btnSure')
  onSure(): void {
    if (this.toggleNomore.selected) leavesUnasked.set()
    this.onConfirmCallback?.()
  }

  @Click('btnCancel')
  onCancel(): void {
    if (this.toggleNomore.selected) leavesUnasked.set()
    this.dispose()
  }
}
