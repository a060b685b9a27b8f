import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { exitTipShown } from '#modules/TrainingGym/stored'

/** The caller tells the player of failures, as for a whole record. */
export class UiExitableTips extends MyFuiComponent {
  @Click('btnClose')
  hide(): void {
    exitTipShown.set()
    this.dispose()
  }
}
