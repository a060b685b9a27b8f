/*
 * Registers the recommendation window as a module with this single window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { RecommendParams } from '#modules/Recommend/RecommendWindow'
import { RecommendWindow } from '#modules/Recommend/RecommendWindow'

/**
 * Lets the type checker know that the module can be started with the item id of a gift.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    Recommend: RecommendParams
  }
}

class RecommendMediator extends OneWindowMediator<RecommendParams>(RecommendWindow, 'MainUI') {}

export const register = defineModule(UIDefine.Recommend, RecommendMediator)
