import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { RoleLevelUpData } from '#models/RoleProxy'
import { RoleLevelAndSoltUpWindow } from '#modules/RoleLevelImprovement/RoleLevelAndSoltUpWindow'
import { RoleLevelImproveWindow } from '#modules/RoleLevelImprovement/RoleLevelImproveWindow'
import { RoleLevelUpAndStoryOpenWindow } from '#modules/RoleLevelImprovement/RoleLevelUpAndStoryOpenWindow'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    RoleLevelImprovement: RoleLevelUpData
  }
}

/** If the level has opened both a slot and a chapter, only the slot is announced. */
function popupFor({ info, soltTD, lastSoltTD }: RoleLevelUpData): [type: typeof RoleLevelImproveWindow, item: string] {
  if (soltTD && lastSoltTD && soltTD.slotId > lastSoltTD.slotId) return [RoleLevelAndSoltUpWindow, 'SoltUpUI']
  return RoleStoryConfig.inst.openNewStory(info.id, info.level) ? [RoleLevelUpAndStoryOpenWindow, 'StoryUpUI'] : [RoleLevelImproveWindow, 'LevelUpUI']
}

class RoleLevelImproveMediator extends MyModuleMediator<RoleLevelUpData> {
  override startModule(rise?: RoleLevelUpData, isPreload = false): void {
    super.startModule(rise, isPreload)
    GlobalDefine.roleLevelUpData = undefined
    // Closed here, because without a window the player could not close the module, and the popup queue would be blocked.
    if (!rise?.info || !rise.oldInfo) {
      this.closeModule()
      return
    }
    // Two popup queues may open this module at the same time: the later popup replaces the first.
    this.hideModuleWindow()
    this.openModuleWindow(...popupFor(rise), { showLoading: true, startArgs: [rise], ready: () => this.dispatchModuleOpenComplete() })
  }
}

export const register = defineModule(UIDefine.RoleLevelImprovement, RoleLevelImproveMediator)
