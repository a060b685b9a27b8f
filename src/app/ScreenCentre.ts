import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'

/** Keeps its node in the middle of the screen; cameras hang there. */
export class ScreenCentre extends NodeComponent {
  override onEnable(): void {
    this.align()
  }

  /** After every change of the screen's size or resolution. */
  align(): void {
    const { width, height } = app.getScreenSize()
    this.node.setPosition(width / 2, height / 2)
  }

  static alignAll(): void {
    for (const centre of app.scene.root.getComponentsInChildren(ScreenCentre)) centre.align()
  }
}
