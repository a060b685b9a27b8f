import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { FirstChargeIcon } from '#modules/FirstCharge/FirstChargeIcon'
import { FirstChargeWindow } from '#modules/FirstCharge/FirstChargeWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class FirstChargeMediator extends PageMediator {
  protected readonly page = { id: ActivityId.FirstCharge, window: FirstChargeWindow, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.FirstCharge, FirstChargeMediator, FirstChargeIcon)
