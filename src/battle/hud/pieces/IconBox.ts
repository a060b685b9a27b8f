import { FixType } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { holderAt } from '#widgets/pictures/holderAt'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The largest box that only marks a place. */
const MARK = 10

/** Shows a picture of a bundle in the middle of a box. `show` may be called in every frame: it does nothing for the same picture. */
export class IconBox {
  private readonly picture: ImageLoaderCom
  /** Some boxes only mark a place. There the picture keeps its own size. */
  private readonly hasSize: boolean
  private url = ''

  /** `size`: the picture's width or height, whatever the box has. Otherwise the picture fits the box, or its child "picture" if the design has a margin. */
  constructor(
    place: FuiObject,
    private readonly fit = FixType.SHOW_ALL,
    size?: number,
  ) {
    const box = holderAt(place)
    const frame = box.findChild<FuiComponent>('picture') ?? frameIn(box, size)
    this.hasSize = frame.width > MARK && frame.height > MARK
    this.picture = ImageLoaderCom.createLite(frame)
  }

  /** `inFullSize`: as large as the picture was drawn. */
  show(bundle: string, url: string | undefined, inFullSize = false): void {
    if (!url || url === this.url) return
    this.url = url
    if (inFullSize || !this.hasSize) this.picture.clearFixed()
    else this.picture.setFixed(this.fit)
    this.picture.loadBundle(bundle, url)
  }

  clear(): void {
    this.url = ''
    this.picture.clear()
  }
}

function frameIn(box: FuiComponent, size?: number): FuiComponent {
  const frame = box.addChild(new FuiComponent())
  frame.setSize(size ?? box.width, size ?? box.height)
  frame.setPosition((box.width - frame.width) / 2, (box.height - frame.height) / 2)
  frame.touchable = false
  return frame
}
