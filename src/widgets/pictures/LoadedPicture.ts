import type { FixType } from '#common/define/Enums'
import { AlignType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Size } from '#platform/util/geometry'
import { Rect } from '#platform/util/geometry'
import { TextureUtils } from '#widgets/pictures/TextureUtils'

/** For a clip: as large as the loader's parent. */
export const PARENT_SIZE = -1

/** The sprite in the box of an image loader, and its place there. Each new owner of the loader gets a new one. */
export class LoadedPicture {
  readonly sprite: Sprite
  /** The whole picture; its bundle or the cache of web images keeps the texture. */
  source: SpriteFrame | null = null
  align: AlignType = AlignType.CENTER
  fit: FixType | null = null
  scale = { x: 1, y: 1 }
  clip: Partial<Size> | null = null
  /** Offset to the right and down. Its scale replaces that of the image. */
  offset: { x: number; y: number; scale?: number } = { x: 0, y: 0 }

  constructor(
    private readonly loader: FuiComponent,
    private readonly box: FuiComponent,
  ) {
    this.sprite = box.node.addComponent(Sprite)
    this.sprite.gray = box.fuiGray
  }

  /** Whether the texture was freed although the picture is shown. */
  get isLost(): boolean {
    return this.source !== null && !this.source.texture.isValid
  }

  show(source: SpriteFrame | null): void {
    this.source = source
    this.setFrame(source?.clone() ?? null)
    this.layOut()
  }

  /** Takes over a frame that was cut for this sprite alone. */
  setFrame(frame: SpriteFrame | null): void {
    const old = this.sprite.spriteFrame
    this.sprite.spriteFrame = frame
    old?.destroy()
  }

  layOut(): void {
    const { loader, box, offset, scale } = this
    // Objects of packages are always centred.
    const [x, y] = this.source ? this.shares : [0.5, 0.5]
    box.setPivot(x, y, true)
    box.setPosition(x * loader.width + offset.x, y * loader.height + offset.y)
    box.setScale(offset.scale ?? scale.x, offset.scale ?? scale.y)
    if (this.clip) this.cut(this.clip)
    this.resize()
  }

  /** Called when the size of the box changes, because the box also changes the size of the node. */
  resize(): void {
    const { box, fit } = this
    const frame = this.sprite.spriteFrame
    if (!frame) return
    if (fit !== null) TextureUtils.setFixedSize(box.node, box.width, box.height, fit)
    else box.node.setSize(frame.originalSize.width, frame.originalSize.height)
  }

  /** The alignment of the picture in its box, from the left and from the top: 0, 0.5 or 1. */
  private get shares(): [x: number, y: number] {
    const share = (start: AlignType, end: AlignType) => (this.align & start ? 0 : this.align & end ? 1 : 0.5)
    return [share(AlignType.H_LEFT, AlignType.H_RIGHT), share(AlignType.V_TOP, AlignType.V_BOTTOM)]
  }

  private cut(clip: Partial<Size>): void {
    const { source } = this
    if (!source) {
      Log.d('ImageLoaderCom', '没有已加载的纹理，跳过裁剪')
      return
    }
    const whole = source.rect
    const width = Math.min(this.clipLimit(clip, 'width') / this.scale.x, whole.width)
    const height = Math.min(this.clipLimit(clip, 'height') / this.scale.y, whole.height)
    const [x, y] = this.shares
    const [left, top] = [x * (whole.width - width), y * (whole.height - height)]
    // Rotated pictures are stored sideways in the texture.
    const [dx, dy] = source.rotated ? [whole.height - height - top, left] : [left, top]
    const isWhole = width === whole.width && height === whole.height
    this.setFrame(isWhole ? source.clone() : new SpriteFrame(source.texture, new Rect(whole.x + dx, whole.y + dy, width, height), source.rotated))
  }

  private clipLimit(clip: Partial<Size>, side: keyof Size): number {
    if (clip[side] !== PARENT_SIZE) return clip[side] || Infinity
    if (!this.loader.parent) Log.w('ImageLoaderCom', '无父容器，取消裁剪')
    return this.loader.parent?.[side] ?? Infinity
  }

  destroy(): void {
    this.setFrame(null)
    this.sprite.destroy()
  }
}
