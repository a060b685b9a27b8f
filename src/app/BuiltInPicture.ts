import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'

const PACKAGE = 'MainLoading'

/** Shows an item of the built-in UI package over the whole screen, for scenes without a UI root. The node must be in the middle of the screen. */
export class BuiltInPicture extends NodeComponent {
  private picture: FuiObject | null = null
  private isDestroyed = false

  /** Shows nothing if the package can't be loaded. */
  show(item: string): void {
    const create = () => {
      if (this.isDestroyed || !FuiPackage.has(PACKAGE)) return
      this.picture = FuiPackage.create(PACKAGE, item)
      if (this.picture) this.node.addChild(this.picture.node)
      this.update()
    }
    if (FuiPackage.has(PACKAGE)) create()
    else FuiPackage.addBuiltIn('mainLoading/MainLoading', create)
  }

  override update(): void {
    const { width, height } = app.getScreenSize()
    this.picture?.setSize(width, height)
    this.picture?.setPosition(-width / 2, -height / 2)
  }

  override onDestroy(): void {
    this.isDestroyed = true
    this.picture?.dispose()
  }
}
