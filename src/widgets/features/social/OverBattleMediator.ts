import { GlobalValue } from '#common/GlobalValue'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import { FuiRoot } from '#platform/ui/FuiRoot'

/** A module that can be used in a battle, which keeps all other windows from being touched. */
export class OverBattleMediator<Params extends { closeCb?: () => void }> extends MyModuleMediator<Params> {
  protected openOverBattle(cls: WindowClass, resName: string, showLoading: boolean): void {
    const ready = () => {
      GlobalValue.enableGrootFlag.add(this.getMediatorName())
      FuiRoot.inst.touchable = true
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(cls, resName, { ready, showLoading, startArgs: [this.startUpParams] })
  }

  /** The opener hears of it whichever way it closes. */
  override onClose(): void {
    super.onClose()
    const { enableGrootFlag, disableGrootFlag } = GlobalValue
    enableGrootFlag.delete(this.getMediatorName())
    if (disableGrootFlag.size > 0 && enableGrootFlag.size === 0) FuiRoot.inst.touchable = false
    this.startUpParams?.closeCb?.()
  }
}
