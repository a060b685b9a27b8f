/*
 * Starts the FAQ module and picks one of its three windows by the `type` in the start parameters:
 * the quiz, the popup about a new strategy or the book itself. The parameters travel on to the
 * window as start arguments, and the module reports itself open once that window is ready.
 */
import { FAQPage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { FAQWindow } from '#modules/FAQ/FAQWindow'
import { FAQTestWindow } from '#modules/FAQ/quiz/FAQTestWindow'
import { StrategyTipWindow } from '#modules/FAQ/strategies/StrategyTipWindow'
import type { FAQParams } from '#modules/FAQ/wiki'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    FAQ: FAQParams
  }
}

class FAQMediator extends MyModuleMediator<FAQParams> {
  override configFiles = ['faq.csv', 'faqTest.csv', 'townWiki.csv']

  override startModule(params?: FAQParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Without a type the book opens too, but it reads the original parameters and so shows its
    // first question, not the strategies.
    const type = params?.type ?? FAQPage.Strategies
    const options = { startArgs: [params], ready: () => this.dispatchModuleOpenComplete() }
    if (type === FAQPage.Quiz) this.openModuleWindow(FAQTestWindow, 'TestUI', options)
    else if (type === FAQPage.StrategyTip) this.openModuleWindow(StrategyTipWindow, 'StrategyTipUI', options)
    else if (type === FAQPage.Strategies) this.openModuleWindow(FAQWindow, 'FAQUI', options)
  }
}

export const register = defineModule(UIDefine.FAQ, FAQMediator)
