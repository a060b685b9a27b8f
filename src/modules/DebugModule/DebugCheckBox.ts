import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'

/** A switch that the game may also flip. */
export interface Watched {
  title(): string
  /** undefined: it can't be used now. */
  isOn(): boolean | undefined
  set(isOn: boolean): void
}

export class DebugCheckBox extends MyComponent(FuiButton) {
  private _watched?: Watched

  watch(watched: Watched): void {
    this._watched = watched
    this.changeStateOnClick = false
    this.onClick(() => watched.set(!watched.isOn()))
    this.onFrame()
  }

  override onFrame(): void {
    if (!this._watched) return
    const isOn = this._watched.isOn()
    this.title = this._watched.title()
    this.enabled = isOn !== undefined
    this.selected = !!isOn
  }
}
