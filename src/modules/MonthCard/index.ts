import { ActivityId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { MonthCardIcon } from '#modules/MonthCard/MonthCardIcon'
import { MonthCardWindow } from '#modules/MonthCard/MonthCardWindow'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

const DOTS = ['weekCardDot', 'monthCardDot', 'seasonalCardDot']
const [UNSEEN, SEEN] = [1, 2]

class MonthCardMediator extends PageMediator {
  protected readonly page = { id: ActivityId.Cards, window: MonthCardWindow, opensOutsideCenter: true }

  protected override readActivityUI(): void {
    const unseen = DOTS.filter((dot) => ActivityMgr.getCustomData(ActivityId.Cards)?.[dot] === UNSEEN)
    if (unseen.length > 0) ActivityMgr.setCustomDataValue(ActivityId.Cards, Object.fromEntries(unseen.map((dot) => [dot, SEEN])))
    if (ActivityMgr.getActivityData(ActivityId.Cards)?.isNew ?? true) ActivityHandler.instance.clearNewActivityFlag(ActivityId.Cards)
    if (GlobalDefine.monthCardRedFlag) return
    GlobalDefine.monthCardRedFlag = true
    this.sendNotification(MainNotes.UPDATE_OPEN_MONTH_WEEK_WIN)
  }
}

export const register = definePage(UIDefine.MonthCard, MonthCardMediator, MonthCardIcon)
