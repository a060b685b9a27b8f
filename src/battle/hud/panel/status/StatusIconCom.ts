/*
 * Layers a picture, a ring and a number, whose resources arrive through `LoadMgr` callbacks. The
 * setters don't wait for them, and each callback first checks that the component hasn't been
 * disposed meanwhile.
 */
import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiImage } from '#platform/ui/FuiImage'
import { FuiTextField } from '#platform/ui/FuiTextField'

const DIGIT_WIDTH = 8

/** A status's picture, the ring of its remaining time, and its stack count. */
export class StatusIconCom extends FuiComponent {
  static readonly SIZE = 38

  /**
   * Children are drawn in the order they are added, so the count lies over the ring and the ring
   * over the picture.
   */
  private readonly picture = this.addChild(new FuiImage())
  private readonly ring = this.addChild(new FuiImage())
  private readonly count = this.addChild(new FuiTextField())
  private iconName = ''

  constructor() {
    super()
    const { SIZE } = StatusIconCom
    this.setSize(SIZE, SIZE)
    this.ring.fillMethod = 'radial'
    this.count.fontSize = 16
    // The pivot is also the anchor, so `x` and `y` place the centre of the text.
    this.count.setPivot(0.5, 0.5, true)
    this.count.y = SIZE
    this.load('mask', (frame) => this.show(this.ring, frame))
    LoadMgr.getInstance().loadRes(BundleDefine.STATUS_ICON, 'statusLabelAtlas', BitmapFont, (font) => {
      if (!this.isDisposed) this.count.font = font
    })
  }

  setIcon(name: string): void {
    this.iconName = name
    this.picture.spriteFrame = null
    if (name)
      this.load(name, (frame) => {
        // A picture requested under an earlier name may arrive after a newer request and is
        // dropped.
        if (this.iconName === name) this.show(this.picture, frame)
      })
  }

  setNumber(text: string): void {
    this.count.text = text
    // A longer text is placed further left: "5" at 30, "12" at 22.
    this.count.x = StatusIconCom.SIZE - DIGIT_WIDTH * text.length
  }

  /** `fill`: 0 to 1. */
  setMaskState(isShown: boolean, fill: number): void {
    this.ring.fillAmount = fill
    this.ring.visible = isShown
  }

  private load(name: string, done: (frame: SpriteFrame) => void): void {
    LoadMgr.getInstance().loadRes(BundleDefine.STATUS_ICON, name, SpriteFrame, (frame) => {
      if (!this.isDisposed) done(frame)
    })
  }

  private show(image: FuiImage, frame: SpriteFrame): void {
    image.spriteFrame = frame
    // Fits the frame to the component, whatever its own size.
    image.setSize(this.width, this.height)
  }
}
