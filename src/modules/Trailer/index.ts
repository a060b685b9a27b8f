/*
 * Joins the trailer's window and icon into one page under a single id. The mediator adds nothing
 * to the standard one-window behaviour.
 */
import { UIDefine } from '#common/define/UIDefine'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { TrailerIcon } from '#modules/Trailer/TrailerIcon'
import { TrailerWindow } from '#modules/Trailer/TrailerWindow'
import { definePage } from '#widgets/features/activity/PageMediator'

class TrailerMediator extends OneWindowMediator(TrailerWindow, 'MainUI') {}

export const register = definePage(UIDefine.Trailer, TrailerMediator, TrailerIcon)
