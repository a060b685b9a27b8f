import { ModuleState } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { TreasureAnimationWindow } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

/** Plays an animation as a window of the store. The popup queue's entry `cookie` is freed at its end, or when the store closes. */
export function playInStore(store: BaseModuleMediator, cls: WindowClass<TreasureAnimationWindow>, resName: string, cookie: number, ended?: () => void): void {
  const release = () => MVCMgr.delayProxy.delDelayNotice(cookie)
  if (store.disposed || store.moduleState !== ModuleState.OPENED) {
    release()
    return
  }
  const cb = () => {
    ended?.()
    release()
  }
  store.holdDelayNotice(cookie)
  store.openModuleWindow(cls, resName, { startArgs: [{ cb }] })
}
