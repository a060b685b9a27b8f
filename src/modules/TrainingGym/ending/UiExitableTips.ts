import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { exitTipShown } from '#modules/TrainingGym/stored'

/** Tells the player once that a running training can be left. */
export class UiExitableTips extends MyFuiComponent {
  @Click('btnClose')
  hide(): void {
    exitTipShown.set()
    this.dispose()
  }
}
