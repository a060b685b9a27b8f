import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { SixSquareParams } from '#modules/SixSquare/SixSquareWindow'
import { SixSquareWindow } from '#modules/SixSquare/SixSquareWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    SixSquare: SixSquareParams
  }
}

class SixSquareMediator extends OneWindowMediator<SixSquareParams>(SixSquareWindow, 'MainUI') {}

export const register = defineModule(UIDefine.SixSquare, SixSquareMediator)
