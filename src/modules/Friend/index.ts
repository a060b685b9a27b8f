import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { FriendIcon } from '#modules/Friend/FriendIcon'
import { FriendWindow } from '#modules/Friend/FriendWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    /** A `FriendPage`. */
    Friend: number
  }
}

class FriendMediator extends OneWindowMediator(FriendWindow, 'FriendUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.Friend, FriendMediator, FriendIcon)
