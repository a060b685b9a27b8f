import { ModuleState } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { TreasureAnimationWindow } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

/** Plays an animation as a window of the store. `cookie`: an entry of the popup queue, released when the animation ends or the store closes. */
export function playInStore(store: BaseModuleMediator, cls: WindowClass<TreasureAnimationWindow>, resName: string, cookie: number, onEnd?: () => void): void {
  const release = () => MVCMgr.delayProxy.delDelayNotice(cookie)
  if (store.disposed || store.moduleState !== ModuleState.OPENED) {
    release()
    return
  }
  const cb = () => {
    onEnd?.()
    release()
  }
  store.holdDelayNotice(cookie)
  store.openModuleWindow(cls, resName, { startArgs: [{ cb }] })
}
