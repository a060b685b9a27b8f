/*
 * Registers the invite module and sets InviteParams as the type of its start record, so callers'
 * parameters can be checked.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { InviteParams } from '#modules/Invite/InviteMediator'
import { InviteMediator } from '#modules/Invite/InviteMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Invite: InviteParams
  }
}

export const register = defineModule(UIDefine.Invite, InviteMediator)
