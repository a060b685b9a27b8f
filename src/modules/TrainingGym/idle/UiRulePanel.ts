import { LogId } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { rulesShown } from '#modules/TrainingGym/stored'
import { CMD } from '#net/CMD'
import { FuiEvents } from '#platform/ui/FuiEvent'

/** The rules on one page; any touch closes it. At present the gym opens the common rule module instead. */
export class UiRulePanel extends MyFuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    rulesShown.set()
    this.on(FuiEvents.TOUCH_BEGIN, () => {
      CMD.instance.operlog(LogId.Log_3504)
      this.dispose()
    })
  }
}
