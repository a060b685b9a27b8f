/*
 * Shows a sprite frame in a UI object's box, plain, sliced, tiled or partly filled. The sprite's
 * type has two sources: `plainType` holds while the fill method is 'none', and otherwise the fill
 * decides. A package item supplies frame, size and plain type, and `fuiSet` takes the fill's
 * method and origin as a pair.
 */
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
  private readonly sprite: Sprite
  private readonly fill: Fill = { method: 'none', origin: 0, amount: 1 }
  /** The sprite type when there is no fill. */
  private plainType: SpriteType = 'simple'

  constructor() {
    super()
    this.touchable = false
    this.sprite = this.node.addComponent(Sprite)
    this.sprite.sizeMode = 'custom'
  }

  /** The image doesn't destroy a frame that was set here. */
  get spriteFrame(): SpriteFrame | null {
    return this.sprite.spriteFrame
  }

  set spriteFrame(frame: SpriteFrame | null) {
    this.sprite.spriteFrame = frame
  }

  get spriteType(): SpriteType {
    return this.sprite.type
  }

  set spriteType(type: SpriteType) {
    // 'filled' isn't remembered, so setting the fill method back to 'none' restores the last type
    // that works without a fill.
    if (type !== 'filled') this.plainType = type
    this.sprite.type = type
  }

  get fillMethod(): FillMethod {
    return this.fill.method
  }

  set fillMethod(method: FillMethod) {
    if (method === this.fill.method) return
    this.fill.method = method
    if (method === 'none') this.sprite.type = this.plainType
    else applyFill(this.sprite, this.fill)
  }

  /** 0 to 1. */
  get fillAmount(): number {
    return this.fill.amount
  }

  set fillAmount(amount: number) {
    if (amount === this.fill.amount) return
    this.fill.amount = amount
    applyFill(this.sprite, this.fill)
  }

  override fuiFromItem(item: PackageItem): void {
    this.fuiInitSize(item.width, item.height)
    this.fuiShowItem(item)
  }

  /** Shows an item of a package without changing the image's size. */
  fuiShowItem(item: PackageItem): void {
    this.spriteFrame = item.spriteFrame
    // Slicing wins if an item has both.
    this.plainType = item.slice ? 'sliced' : item.tile ? 'tiled' : 'simple'
    // While a fill is active the new type is only remembered, because writing it to the sprite
    // would end the fill.
    if (this.fill.method === 'none') this.sprite.type = this.plainType
  }

  protected override fuiCopyShape(): FuiImage {
    const copy = new FuiImage()
    copy.spriteFrame = this.spriteFrame
    // Copies the plain type, not the sprite's current one, which a fill may have changed.
    copy.spriteType = this.plainType
    // The values go into the copy's own fill object, so a later change to one image doesn't reach
    // the other.
    Object.assign(copy.fill, this.fill)
    if (copy.fill.method !== 'none') applyFill(copy.sprite, copy.fill)
    return copy
  }

  protected override fuiSet(member: string, value: unknown): void {
    if (member !== 'fill') {
      super.fuiSet(member, value)
      return
    }
    const [method, origin = 0] = value as [FillMethod, number?]
    // The origin has to be set before the method, whose setter applies the whole fill.
    this.fill.origin = origin
    this.fillMethod = method
  }
}

registerKind('image', FuiImage)
