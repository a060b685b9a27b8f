import { LogId } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { rulesShown } from '#modules/TrainingGym/stored'
import { CMD } from '#net/CMD'
import { FuiEvents } from '#platform/ui/FuiEvent'

/** The rules on one sheet, which any touch closes. The gym itself shows them through the common rule module. */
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
