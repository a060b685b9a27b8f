/*
 * Registers the player's card as a module and declares the type of its start parameters under the
 * key `PersonalInfo` in `StartRecords`.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { PersonalInfoParams } from '#modules/PersonalInfo/card'
import { PersonalInfoMediator } from '#modules/PersonalInfo/PersonalInfoMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    PersonalInfo: PersonalInfoParams
  }
}

export const register = defineModule(UIDefine.PersonalInfo, PersonalInfoMediator)
