import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { enableRootTouches, restoreRootTouches } from '#framework/ui/rootTouches'
import type { BattleSettingData } from '#modules/BattleSettingModule/BattleSettingData'
import { BattleSettingWindow } from '#modules/BattleSettingModule/BattleSettingWindow'

/** Keeps the settings usable while the start of a battle locks everything else. */
const TOUCH_FLAG = 'BattleSettingMediator'

export class BattleSettingMediator extends BaseModuleMediator<BattleSettingData> {
  private window: BattleSettingWindow | null = null

  override startModule(data?: BattleSettingData, isPreload = false): void {
    super.startModule(data, isPreload)
    const ready = (window: BattleSettingWindow) => {
      enableRootTouches(TOUCH_FLAG)
      this.window = window
      window.setData(data)
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(BattleSettingWindow, 'UISkin', { ready, showLoading: true })
  }

  override onClose(): void {
    this.window?.resetUI()
    super.onClose()
    restoreRootTouches(TOUCH_FLAG)
  }
}
