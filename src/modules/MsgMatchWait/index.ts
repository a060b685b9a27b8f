import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { MsgMatchWaitWindow } from '#modules/MsgMatchWait/MsgMatchWaitWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    /** The server's push. Its data isn't used. */
    MsgMatchWait: object
  }
}

class MsgMatchWaitMediator extends OneWindowMediator(MsgMatchWaitWindow, 'MsgMatchWait', { showLoading: true }) {}

export const register = defineModule(UIDefine.MsgMatchWait, MsgMatchWaitMediator)
