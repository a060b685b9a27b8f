/*
 * Keeps a box invisible until its first show(), then switches between the two transitions that the
 * subclass names.
 */
import { MyFuiComponent } from '#framework/module/MyFuiComponent'

/** A box that appears and disappears with a transition. */
export abstract class AnimatedBox extends MyFuiComponent {
  protected abstract readonly transitionsFor: { showing: string; hiding: string }
  private isShown = false

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
  }

  show(): void {
    this.visible = true
    this.switch(true)
  }

  hide(): void {
    this.switch(false)
  }

  private switch(isShown: boolean): void {
    // UiDirectorBrocast calls hide() at each update once it is idle, so a repeated call mustn't
    // restart the transition.
    if (isShown === this.isShown) return
    this.isShown = isShown
    const { showing, hiding } = this.transitionsFor
    this.getTransition(isShown ? hiding : showing).stop()
    this.getTransition(isShown ? showing : hiding).play()
  }
}
