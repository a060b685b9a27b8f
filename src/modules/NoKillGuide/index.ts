/*
 * Registers the guide window as a module under UIDefine.NoKillGuide. NoKillGuideParams types both
 * the mediator and the merged StartRecords entry, so a change to it reaches the callers at compile
 * time.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { NoKillGuideParams } from '#modules/NoKillGuide/NoKillGuideWindow'
import { NoKillGuideWindow } from '#modules/NoKillGuide/NoKillGuideWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    NoKillGuide: NoKillGuideParams
  }
}

class NoKillGuideMediator extends OneWindowMediator<NoKillGuideParams>(NoKillGuideWindow, 'UISkin', { showLoading: true }) {}

export const register = defineModule(UIDefine.NoKillGuide, NoKillGuideMediator)
