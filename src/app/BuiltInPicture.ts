import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'

const PACKAGE = 'MainLoading'

/** An item of the built-in package over the whole screen, for scenes that have no UI root. Its node stands in the middle. */
export class BuiltInPicture extends NodeComponent {
  private picture: FuiObject | null = null
  private isGone = false

  /** The scene goes on without it when the package cannot be had. */
  show(item: string): void {
    const make = () => {
      if (this.isGone || !FuiPackage.has(PACKAGE)) return
      this.picture = FuiPackage.create(PACKAGE, item)
      if (this.picture) this.node.addChild(this.picture.node)
      this.update()
    }
    if (FuiPackage.has(PACKAGE)) make()
    else FuiPackage.addBuiltIn('mainLoading/MainLoading', make)
  }

  override update(): void {
    const { width, height } = app.getScreenSize()
    this.picture?.setSize(width, height)
    this.picture?.setPosition(-width / 2, -height / 2)
  }

  override onDestroy(): void {
    this.isGone = true
    this.picture?.dispose()
  }
}
