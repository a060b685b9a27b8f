/*
 * Registers the questionnaire module together with its icon. The icon or a mail starts it with the
 * questionnaire's number, and the mediator logs the start before it opens the window.
 */
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { SurveyOpenParams } from '#modules/Survey/SurveyBaseWindow'
import { SurveyIcon } from '#modules/Survey/SurveyIcon'
import { SurveyWindow2 } from '#modules/Survey/SurveyWindow2'
import { CMD } from '#net/CMD'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Survey: SurveyOpenParams
  }
}

class SurveyMediator extends OneWindowMediator<SurveyOpenParams>(SurveyWindow2, 'TestUI') {
  /**
   * The window and its reward row read their questions and bonus from this table, so it has to be
   * loaded first.
   */
  override configFiles = ['questionNaire.csv']

  override startModule(params?: SurveyOpenParams, isPreload = false): void {
    CMD.instance.operlog(LogId.Log_2013)
    super.startModule(params, isPreload)
  }
}

export const register = defineModule(UIDefine.Survey, SurveyMediator, SurveyIcon)
