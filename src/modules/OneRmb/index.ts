/*
 * Registers a one-page activity: the mediator supplies the activity's id and window, and
 * `definePage` ties it to its UI key and icon.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { OneRmbIcon } from '#modules/OneRmb/OneRmbIcon'
import { OneRmbWindow } from '#modules/OneRmb/OneRmbWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class OneRmbMediator extends PageMediator {
  protected readonly page = { id: ActivityId.OneYuanPack, window: OneRmbWindow, opensOutsideCenter: true }
}

export const register = definePage(UIDefine.OneRmb, OneRmbMediator, OneRmbIcon)
