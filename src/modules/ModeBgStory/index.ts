import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

class ModeBgStoryWindow extends MyModuleWindow {
  protected override frameOptions = { showClose: true }

  protected override initView(): void {
    super.initView()
    if (this.windowFrame) this.windowFrame.showTitleBg = false
  }

  /** It lies over a room, so the lobby must not open behind it. */
  protected override onFrameClose(): void {
    this.hide()
  }
}

class ModeBgStoryMediator extends OneWindowMediator(ModeBgStoryWindow, 'BattlegroundBgStoryUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.ModeBgStory, ModeBgStoryMediator)
