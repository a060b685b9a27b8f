import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { exitsWithoutAsking } from '#modules/TrainingGym/stored'
import { fuiConfig } from '#platform/ui/config'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiGraph } from '#platform/ui/FuiGraph'

/** Asks before the player leaves a training. At present the gym's window uses an alert instead, which stores the same mark. */
export class UiExitConfirm extends MyFuiComponent {
  /** Has to remove this component, too. */
  onConfirmCallback: (() => void) | null = null
  private toggleNomore!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    const { width, height } = GlobalValue.getScreenSize()
    this.setSize(width, height)
    const ground = new FuiGraph()
    ground.setSize(GlobalValue.oldSize.width, GlobalValue.oldSize.height)
    ground.setPosition(-this.x, -this.y)
    ground.drawRect(fuiConfig.modalLayerColor)
    this.addChildAt(ground, 0)
  }

  @Click('btnSure')
  onSure(): void {
    if (this.toggleNomore.selected) exitsWithoutAsking.set()
    this.onConfirmCallback?.()
  }

  @Click('btnCancel')
  onCancel(): void {
    if (this.toggleNomore.selected) exitsWithoutAsking.set()
    this.dispose()
  }
}
