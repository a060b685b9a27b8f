import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { MonthCardIcon } from '#modules/MonthCard/MonthCardIcon'
import { MonthCardWindow } from '#modules/MonthCard/MonthCardWindow'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

const CARDS = 16
const DOTS = ['weekCardDot', 'monthCardDot', 'seasonalCardDot']
const [UNSEEN, SEEN] = [1, 2]

class MonthCardMediator extends PageMediator {
  protected readonly page = { id: CARDS, window: MonthCardWindow, opensOutsideCenter: true }

  protected override readActivityUI(): void {
    const unseen = DOTS.filter((dot) => ActivityMgr.getCustomData(CARDS)?.[dot] === UNSEEN)
    if (unseen.length > 0) ActivityMgr.setCustomDataValue(CARDS, Object.fromEntries(unseen.map((dot) => [dot, SEEN])))
    if (ActivityMgr.getActivityData(CARDS)?.isNew ?? true) ActivityHandler.instance.clearNewActivityFlag(CARDS)
    if (GlobalDefine.monthCardRedFlag) return
    GlobalDefine.monthCardRedFlag = true
    this.sendNotification(MainNotes.UPDATE_OPEN_MONTH_WEEK_WIN)
  }
}

export const register = definePage(UIDefine.MonthCard, MonthCardMediator, MonthCardIcon)
