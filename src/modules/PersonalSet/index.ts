/*
 * Registers the mediator under its UI name and declares the type of the module's start parameters.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { PersonalSetMediator } from '#modules/PersonalSet/PersonalSetMediator'
import type { PersonalSetParams } from '#modules/PersonalSet/params'

/**
 * Merges into the framework's interface for type checks only.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    PersonalSet: PersonalSetParams
  }
}

export const register = defineModule(UIDefine.PersonalSet, PersonalSetMediator)
