import { RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { isMarkedToday, markToday } from '#common/serverDays'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

const OPENED = '_dayFirstWinOpen'

/** Has a dot until it is tapped for the first time on a day (by the servers' calendar). */
export class FirstWinIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE, MainNotes.AUDIENCE_TV_SERISE_WIN, MainNotes.OPEN_AUDIENCE_TV]
  }

  override handleNotification(): void {
    this.setData()
  }

  override initView(): void {
    this.setData()
  }

  setData(): void {
    this.redDotType(isMarkedToday(OPENED) ? RedDotType.NONE : RedDotType.EXCLAM)
  }

  override onIconClick(): void {
    super.onIconClick()
    markToday(OPENED)
    this.redDotType(RedDotType.NONE)
  }
}
