import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** How far a coffer's opening is. */
export class UiOpenCofferBoxProgress extends MyFuiComponent {
  private txtValue!: FuiObject
  private _isShown = false
  private _percent = -1

  updateValue(value: number): void {
    const percent = Math.floor(Math.min(100, value))
    if (percent !== this._percent) this.txtValue.text = `${percent}%`
    this._percent = percent
  }

  show(): void {
    this.visible = true
    this._switch(true)
  }

  hide(): void {
    this._switch(false)
  }

  private _switch(isShown: boolean): void {
    if (isShown === this._isShown) return
    this._isShown = isShown
    this.getTransition(isShown ? 'hide' : 'show').stop()
    this.getTransition(isShown ? 'show' : 'hide').play()
  }
}
