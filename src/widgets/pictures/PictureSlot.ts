import type { AlignType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Size } from '#platform/util/geometry'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** Shows pictures in a child that some packages don't have, in a size of their own if need be. For a child that is always there, `showPicture` is enough. */
export class PictureSlot {
  loader: ImageLoaderCom | null = null

  /** `size`: that of the picture, if it isn't the container's. */
  constructor(
    readonly container: FuiComponent | null,
    private readonly align?: AlignType,
    private readonly size?: Size,
  ) {}

  set visible(on: boolean) {
    if (this.container) this.container.visible = on
  }

  load(bundleName: string, path: string): void {
    if (!this.container || this.container.isDisposed) return
    if (!this.loader) {
      this.loader = ImageLoaderCom.createLite(this.container, this.size?.width, this.size?.height)
      if (this.align) this.loader.setAlign(this.align)
    }
    this.loader.visible = true
    this.loader.loadBundle(bundleName, path)
  }

  clear(): void {
    if (!this.container?.isDisposed) this.loader?.clear()
  }
}
