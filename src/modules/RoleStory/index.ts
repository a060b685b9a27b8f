/*
 * Registers the RoleStory module with RoleStoryWindow as its one window, and adds the module's
 * open parameters to StartRecords, so that the type is known wherever that interface is used.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { RoleStoryOpenParams } from '#modules/RoleStory/RoleStoryWindow'
import { RoleStoryWindow } from '#modules/RoleStory/RoleStoryWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleStory: RoleStoryOpenParams
  }
}

class RoleStoryMediator extends OneWindowMediator<RoleStoryOpenParams>(RoleStoryWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.RoleStory, RoleStoryMediator)
