import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'

/** A screen of the chain after a battle. Closing its module starts the next one. */
export class ResultWindow extends MyModuleWindow {
  override showModal = false
  /** True from the tap that ends the screen until it is hidden. */
  protected isLeaving = false

  protected isPlaying(...transitions: string[]): boolean {
    return transitions.some((name) => this.getTransition(name).playing)
  }

  /** Leaves only once, however often the player taps. */
  protected leaveAfter(ms: number, transition?: string): void {
    if (this.isLeaving) return
    this.isLeaving = true
    if (transition) this.getTransition(transition).play()
    this.scheduleOnce(() => this.closeOwnModule(), ms)
  }

  protected closeOwnModule(): void {
    if (!this.isDisposed) ModuleMgr.closeModule(this.moduleMediator.moduleName)
  }

  /** Stops all animations, because the window may stay in the cache. */
  protected clear(): void {}

  override onHide(): void {
    super.onHide()
    this.isLeaving = false
    this.unScheduleAll()
    this.clear()
  }

  override dispose(): void {
    if (!this.isDisposed && this.contentPane) this.clear()
    super.dispose()
  }
}
