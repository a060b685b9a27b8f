/*
 * Registers the role story page under its module, with a mediator that joins activity id and
 * window and sets marksSeen for the page.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { AuthorExposureWindow } from '#modules/AuthorExposure/AuthorExposureWindow'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

class AuthorExposureMediator extends PageMediator {
  protected readonly page = { id: ActivityId.Story, window: AuthorExposureWindow, marksSeen: true }
}

export const register = definePage(UIDefine.AuthorExposure, AuthorExposureMediator)
