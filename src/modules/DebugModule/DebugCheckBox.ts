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
  private watched?: Watched = undefined

  watch(watched: Watched): void {
    this.watched = watched
    this.changeStateOnClick = false
    this.onClick(() => watched.set(!watched.isOn()))
    this.onFrame()
  }

  override onFrame(): void {
    if (!this.watched) return
    const isOn = this.watched.isOn()
    this.title = this.watched.title()
    this.enabled = isOn !== undefined
    this.selected = !!isOn
  }
}
