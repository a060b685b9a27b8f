import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { DanUpdateParams } from '#modules/DanUpdate/DanUpdateMediator'
import { DanUpdateMediator } from '#modules/DanUpdate/DanUpdateMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    DanUpdate: DanUpdateParams
  }
}

export const register = defineModule(UIDefine.DanUpdate, DanUpdateMediator)
