import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { RoleBookOpenParams } from '#modules/RoleBook/RoleBookEvent'
import { RoleBookMediator } from '#modules/RoleBook/RoleBookMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleBook: RoleBookOpenParams
  }
}

export const register = defineModule(UIDefine.RoleBook, RoleBookMediator)
