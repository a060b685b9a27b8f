import type { SpriteType } from '#platform/engine/render/Sprite'
import { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiObject } from '#platform/ui/FuiObject'
import type { Fill, FillMethod } from '#platform/ui/fill'
import { applyFill } from '#platform/ui/fill'
import { registerKind } from '#platform/ui/kinds'
import type { PackageItem } from '#platform/ui/PackageItem'

export type { FillMethod } from '#platform/ui/fill'

export class FuiImage extends FuiObject {
  private readonly _sprite: Sprite
  private readonly _fill: Fill = { method: 'none', origin: 0, amount: 1 }
  /** How the picture is shown without a fill. */
  private _plainType: SpriteType = 'simple'

  constructor() {
    super()
    this.touchable = false
    this._sprite = this.node.addComponent(Sprite)
    this._sprite.sizeMode = 'custom'
  }

  /** The image never frees a frame that was set here. */
  get spriteFrame(): SpriteFrame | null {
    return this._sprite.spriteFrame
  }

  set spriteFrame(frame: SpriteFrame | null) {
    this._sprite.spriteFrame = frame
  }

  get spriteType(): SpriteType {
    return this._sprite.type
  }

  set spriteType(type: SpriteType) {
    if (type !== 'filled') this._plainType = type
    this._sprite.type = type
  }

  get fillMethod(): FillMethod {
    return this._fill.method
  }

  set fillMethod(method: FillMethod) {
    if (method === this._fill.method) return
    this._fill.method = method
    if (method === 'none') this._sprite.type = this._plainType
    else applyFill(this._sprite, this._fill)
  }

  /** 0 to 1. */
  get fillAmount(): number {
    return this._fill.amount
  }

  set fillAmount(amount: number) {
    if (amount === this._fill.amount) return
    this._fill.amount = amount
    applyFill(this._sprite, this._fill)
  }

  override fuiFromItem(item: PackageItem): void {
    this.fuiInitSize(item.width, item.height)
    this.fuiShowItem(item)
  }

  /** The item's picture in the size that the image has. */
  fuiShowItem(item: PackageItem): void {
    this.spriteFrame = item.spriteFrame
    this._plainType = item.slice ? 'sliced' : item.tile ? 'tiled' : 'simple'
    if (this._fill.method === 'none') this._sprite.type = this._plainType
  }

  protected override fuiCopyShape(): FuiImage {
    const copy = new FuiImage()
    copy.spriteFrame = this.spriteFrame
    copy.spriteType = this._plainType
    Object.assign(copy._fill, this._fill)
    if (copy._fill.method !== 'none') applyFill(copy._sprite, copy._fill)
    return copy
  }

  protected override fuiSet(member: string, value: unknown): void {
    if (member !== 'fill') {
      super.fuiSet(member, value)
      return
    }
    const [method, origin = 0] = value as [FillMethod, number?]
    this._fill.origin = origin
    this.fillMethod = method
  }
}

registerKind('image', FuiImage)
