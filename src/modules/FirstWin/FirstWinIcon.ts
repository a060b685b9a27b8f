import { DateUtil } from '#common/DateUtil'
import { RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { storage } from '#platform/engine/storage'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

const clickKey = () => `_dayFirstWinOpen${GlobalValue.userInfo.userID}`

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
    const clicked = DateUtil.stampToDate(Number(storage.getItem(clickKey())) / 1000)
    const isSeenToday = DateUtil.getDaysDiff(clicked, ServerTime.instance.getServerDate()) === 0
    this.redDotType(isSeenToday ? RedDotType.NONE : RedDotType.EXCLAM)
  }

  override onIconClick(): void {
    super.onIconClick()
    storage.setItem(clickKey(), String(ServerTime.instance.getTimeStamp()))
    this.redDotType(RedDotType.NONE)
  }
}
