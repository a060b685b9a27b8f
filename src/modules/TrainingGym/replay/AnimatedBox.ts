import { MyFuiComponent } from '#framework/module/MyFuiComponent'

/** A box that appears and disappears with a transition. */
export abstract class AnimatedBox extends MyFuiComponent {
  protected abstract readonly transitionsFor: { showing: string; hiding: string }
  private _isShown = false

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
    const { showing, hiding } = this.transitionsFor
    this.getTransition(isShown ? hiding : showing).stop()
    this.getTransition(isShown ? showing : hiding).play()
  }
}
