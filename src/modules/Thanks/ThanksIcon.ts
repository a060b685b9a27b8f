/*
 * Keeps the icon's visibility in step with a feature switch. Both notifications it listens to lead
 * back to initView, which reads the switch afresh, so the content of the notification doesn't
 * matter.
 */
import { FUNCTION_SWITCH } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Hidden while the operators have switched the board off. */
export class ThanksIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.GM_FUNCTION_SWITCH]
  }

  override handleNotification(): void {
    this.initView()
  }

  override initView(): void {
    this.visible = !isSwitchedOff(FUNCTION_SWITCH.ACTIVITY_4)
  }
}
