import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { SelectModeDefine } from '#modules/SelectMode/SelectModeDefine'
import type { SelectModeParams } from '#modules/SelectMode/SelectModeNewWindow'
import { SelectModeNewWindow } from '#modules/SelectMode/SelectModeNewWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    SelectMode: SelectModeParams
  }
}

class SelectModeMediator extends OneWindowMediator<SelectModeParams>(SelectModeNewWindow, 'uiSkin') {
  override configFiles = ['ATTask.csv']

  override onClose(): void {
    super.onClose()
    if (this.mainWin instanceof SelectModeNewWindow) this.mainWin.onClose()
  }

  override dispose(): void {
    super.dispose()
    SelectModeDefine.clear()
  }
}

export const register = defineModule(UIDefine.SelectMode, SelectModeMediator)
