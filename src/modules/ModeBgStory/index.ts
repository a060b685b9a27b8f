import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

class ModeBgStoryWindow extends MyModuleWindow {
  protected override initView(): void {
    super.initView()
    if (this.windowFrame) this.windowFrame.showTitleBg = false
  }
}

class ModeBgStoryMediator extends OneWindowMediator(ModeBgStoryWindow, 'BattlegroundBgStoryUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.ModeBgStory, ModeBgStoryMediator)
