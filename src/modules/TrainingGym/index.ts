/*
 * Ties the gym's UI id to its mediator and declares that this module is started with a
 * TrainingCampRecord.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import type { TrainingCampRecord } from '#models/vo/trainingCamp'
import { TrainingGymMediator } from '#modules/TrainingGym/TrainingGymMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    TrainingGym: TrainingCampRecord
  }
}

export const register = defineModule(UIDefine.TrainingGym, TrainingGymMediator)
