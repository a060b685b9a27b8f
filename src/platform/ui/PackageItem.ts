import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import type { TextFont } from '#platform/engine/assets/TextFont'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { BuildStep } from '#platform/ui/build'
import type { FuiPackage } from '#platform/ui/FuiPackage'
import type { FrameRect, ItemData, Pair } from '#platform/ui/format'
import { Rect } from '#platform/util/geometry'

export type ItemKind = ItemData['kind']

const NO_SIZE: Pair = [0, 0]

/** An item of a package: something that can be made, shown or played. */
export class PackageItem {
  readonly url: string
  readonly kind: ItemKind
  readonly width: number
  readonly height: number
  /** The steps that build the component; worked out when the first one is built. */
  fuiSteps: BuildStep[] | null = null
  private frames: SpriteFrame[] = []

  constructor(
    readonly owner: FuiPackage,
    readonly name: string,
    readonly fuiData: ItemData,
  ) {
    this.url = `ui://${owner.name}/${name}`
    this.kind = fuiData.kind
    const [width, height] = 'size' in fuiData ? fuiData.size : NO_SIZE
    this.width = width
    this.height = height
  }

  /** Path of its texture, "dir/map1.png"; normal maps are named after it. "" for items without a picture. */
  get atlasFile(): string {
    const [rect] = this.rects()
    return rect ? `${this.owner.fuiPagePath(rect[0])}.png` : ''
  }

  get spriteFrame(): SpriteFrame | null {
    return this.kind === 'image' ? (this.fuiFrames[0] ?? null) : null
  }

  /** All frames of its picture or movie clip; none while the texture is missing. They are made again after the texture was loaded anew. */
  get fuiFrames(): SpriteFrame[] {
    const [first] = this.frames
    if (!first?.isValid || !first.texture.isValid) this.frames = this.rects().flatMap((rect) => this.cut(rect) ?? [])
    return this.frames
  }

  get slice(): [number, number, number, number] | null {
    return (this.fuiData.kind === 'image' && this.fuiData.slice) || null
  }

  get tile(): boolean {
    return this.fuiData.kind === 'image' && this.fuiData.tile === true
  }

  get clip(): AudioClip | null {
    return this.fuiData.kind === 'sound' ? this.owner.fuiSound(this.fuiData.file) : null
  }

  get font(): BitmapFont | TextFont | null {
    return this.fuiData.kind === 'font' ? this.owner.fuiFont(this.fuiData.file) : null
  }

  private rects(): FrameRect[] {
    if (this.fuiData.kind === 'image') return [this.fuiData.frame]
    return this.fuiData.kind === 'movieClip' ? this.fuiData.frames : []
  }

  private cut([page, x, y, width, height, turned]: FrameRect): SpriteFrame | null {
    const texture = this.owner.fuiPage(page)
    if (!texture) return null
    const frame = new SpriteFrame(texture, new Rect(x, y, width, height), turned === 1, undefined, { width: this.width, height: this.height })
    const slice = this.slice
    if (slice) frame.border = { left: slice[0], top: slice[1], right: slice[2], bottom: slice[3] }
    return frame
  }
}
