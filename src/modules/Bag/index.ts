/*
 * Registers the bag module and chooses its window: the compose window if the parameters ask for
 * it, otherwise the bag, also when there are none. Either window reports the module as opened once
 * it is ready. Leaving the module clears the item proxy's new flag.
 */
import { BagScreen } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { BagOpenParams } from '#modules/Bag/BagDefine'
import { BagWindow } from '#modules/Bag/BagWindow'
import { ComposeWindow } from '#modules/Bag/ComposeWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Bag: BagOpenParams
  }
}

class BagMediator extends MyModuleMediator<BagOpenParams> {
  override removeBundleWhenClose = false

  override startModule(params?: BagOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // The array makes the parameters one single start argument, even when they are undefined.
    const options = { ready: () => this.dispatchModuleOpenComplete(), startArgs: [params] }
    if (params?.type === BagScreen.COMPOSE) this.openModuleWindow(ComposeWindow, 'ComposeUI', options)
    else this.openModuleWindow(BagWindow, 'BagUI', options)
  }

  protected override onLeave(): void {
    MVCMgr.itemProxy.clearNewFlag()
  }
}

export const register = defineModule(UIDefine.Bag, BagMediator)
