import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import { enableRootTouches, restoreRootTouches } from '#framework/ui/rootTouches'

/** A module that can be used in a battle, which keeps all other windows from being touched. */
export class OverBattleMediator<Params extends { closeCb?: () => void }> extends MyModuleMediator<Params> {
  protected openOverBattle(cls: WindowClass, resName: string, showLoading: boolean): void {
    const ready = () => {
      enableRootTouches(this.getMediatorName())
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(cls, resName, { ready, showLoading, startArgs: [this.startUpParams] })
  }

  override onClose(): void {
    super.onClose()
    restoreRootTouches(this.getMediatorName())
    const params = this.startUpParams
    // Forgotten, because this runs again when the closed module is disposed.
    this.startUpParams = undefined
    params?.closeCb?.()
  }
}
