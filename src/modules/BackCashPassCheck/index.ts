/*
 * Registers the cash-back page of the season pass under its module, with a mediator that joins
 * activity id and window and sets marksSeen.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { BackCashPassCheckWindow } from '#modules/BackCashPassCheck/BackCashPassCheckWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class BackCashPassCheckMediator extends PageMediator {
  protected readonly page = { id: ActivityId.PassRebate, window: BackCashPassCheckWindow, marksSeen: true }
}

export const register = definePage(UIDefine.BackCashPassCheck, BackCashPassCheckMediator)
