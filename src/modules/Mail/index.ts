import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { MailParams } from '#modules/Mail/MailListWindow'
import { MailMediator } from '#modules/Mail/MailMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Mail: MailParams
  }
}

export const register = defineModule(UIDefine.Mail, MailMediator)
