/*
 * Registers the share module under its UI name and adds its start parameters to the framework's
 * typed record of modules.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { CommShareParams } from '#modules/CommShare/CommShareMediator'
import { CommShareMediator } from '#modules/CommShare/CommShareMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    CommShare: CommShareParams
  }
}

export const register = defineModule(UIDefine.CommShare, CommShareMediator)
