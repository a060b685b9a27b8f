import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { StoreMediator } from '#modules/Store/StoreMediator'
import type { StoreOpenParams } from '#widgets/features/shop/StoreDefine'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Store: StoreOpenParams
  }
}

export const register = defineModule(UIDefine.Store, StoreMediator)
