/*
 * Defines the StoreTreasureOpenBook module around a single animation window.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { StoreTreasureOpenBookWindow } from '#modules/StoreTreasureOpenBook/StoreTreasureOpenBookWindow'
import type { TreasureAnimationParams } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

/**
 * The start parameters are those of the animation, so openModule callers such as TreasureTabPage
 * pass a delayCookie and a callback.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    StoreTreasureOpenBook: TreasureAnimationParams
  }
}

class StoreTreasureOpenBookMediator extends OneWindowMediator<TreasureAnimationParams>(StoreTreasureOpenBookWindow, 'TreasureOpenBook', {
  showLoading: true,
}) {}

export const register = defineModule(UIDefine.StoreTreasureOpenBook, StoreTreasureOpenBookMediator)
