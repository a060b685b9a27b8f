/*
 * Registers the announcement module with a mediator that only names its window and item; opening
 * it is left to the base class.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { AnnouncementUI } from '#modules/Announcement/AnnouncementUI'
import { TopPageMediator } from '#widgets/features/activity/TopPageMediator'

class AnnouncementMediator extends TopPageMediator {
  protected readonly page = { window: AnnouncementUI, item: 'AnnouncementUI' }
}

export const register = defineModule(UIDefine.Announcement, AnnouncementMediator)
