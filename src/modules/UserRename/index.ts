/*
 * Registers the rename module, whose mediator handles the single window UserRenameWindow.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { UserRenameParams } from '#modules/UserRename/UserRenameWindow'
import { UserRenameWindow } from '#modules/UserRename/UserRenameWindow'

/**
 * Declaration merging records which parameters belong to this module's key; it matters to the type
 * checker and has no effect at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    UserRename: UserRenameParams
  }
}

class UserRenameMediator extends OneWindowMediator<UserRenameParams>(UserRenameWindow, 'UserRenameWindow') {}

export const register = defineModule(UIDefine.UserRename, UserRenameMediator)
