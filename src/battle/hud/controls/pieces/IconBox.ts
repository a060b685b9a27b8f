import { FixType } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** Shows a picture of a bundle in the middle of a box. `show` may be called in every frame: it does nothing for the same picture. */
export class IconBox {
  private readonly picture: ImageLoaderCom
  private url = ''

  /** `share`: the picture's part of the box's width and height. */
  constructor(box: FuiComponent, share = 1) {
    const inner = box.addChild(new FuiComponent())
    inner.setSize(box.width * share, box.height * share)
    inner.setPosition((box.width - inner.width) / 2, (box.height - inner.height) / 2)
    inner.touchable = false
    this.picture = ImageLoaderCom.createLite(inner)
    this.picture.setFixed(FixType.SHOW_ALL)
  }

  show(bundle: string, url: string | undefined): void {
    if (!url || url === this.url) return
    this.url = url
    this.picture.loadBundle(bundle, url)
  }

  clear(): void {
    this.url = ''
    this.picture.clear()
  }
}
