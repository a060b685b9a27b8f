import { FUNCTION_SWITCH } from '#common/define/enums/server'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Hidden while the managers have switched the board off. */
export class ThanksIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.GM_FUNCTION_SWITCH]
  }

  override handleNotification(): void {
    this.initView()
  }

  override initView(): void {
    this.visible = !GlobalValue.userInfo.gmFunctionSwitch[FUNCTION_SWITCH.ACTIVITY_4]
  }
}
