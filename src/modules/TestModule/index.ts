/** An example of what a module can ask of the framework. Nothing in the game opens it. */

import { BundleDefine } from '#common/define/Enums'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { TestWindow } from '#modules/TestModule/TestWindow'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'

/**
 * They reach TestWindow through startArgs, and its onStartUp takes them as rest parameters, so
 * their number is free.
 */
const ARGUMENTS = ['这是传给构造函数的参数1', '这是传给构造函数的参数2', '这是传给构造函数的参数n']

class TestModuleMediator extends MyModuleMediator {
  override configFiles = ['item.csv', 'activity.csv']

  constructor() {
    super()
    console.log('TestModule inited')
  }

  override startModule(params?: object, isPreload = false): void {
    super.startModule(params, isPreload)
    // The resources join the module's own "fui" list with one sprite from another bundle. The
    // module reports that it is open from the ready callback, not right after this call, because
    // the window may still be loading when openModuleWindow returns.
    this.openModuleWindow(TestWindow, 'UI', {
      showLoading: true,
      resources: [...this.moduleBundle.list('fui'), { bundle: BundleDefine.ITEM_ICON, path: '2101', type: SpriteFrame }],
      startArgs: ARGUMENTS,
      ready: () => this.dispatchModuleOpenComplete(),
    })
  }
}

export const register = defineModule('TestModule', TestModuleMediator)
