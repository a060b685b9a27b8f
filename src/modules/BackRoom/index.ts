import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { BackRoomWindow } from '#modules/BackRoom/BackRoomWindow'

class BackRoomMediator extends OneWindowMediator(BackRoomWindow, 'MainUI') {}

export const register = defineModule(UIDefine.BackRoom, BackRoomMediator)
