import { ModuleState } from '#common/define/Enums'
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

  /** `closeCb` is called however the module closes, but not again when the closed module is disposed. */
  override onClose(): void {
    super.onClose()
    restoreRootTouches(this.getMediatorName())
    if (this.moduleState === ModuleState.OPENED) this.startUpParams?.closeCb?.()
  }
}
