/*
 * Registers the Convene module as a single window and names the two tables, grades and greetings,
 * that it needs.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { ConveneWindow } from '#modules/Convene/ConveneWindow'

class ConveneMediator extends OneWindowMediator(ConveneWindow, 'MainUI') {
  override configFiles = ['conveneGrade.csv', 'conveneText.csv']
}

export const register = defineModule(UIDefine.Convene, ConveneMediator)
