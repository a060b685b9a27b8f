import { guard } from '#platform/engine/current'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { SceneNode } from '#platform/engine/SceneNode'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiImage } from '#platform/ui/FuiImage'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FillMethod } from '#platform/ui/fill'
import type { ObjectData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'
import type { PackageItem } from '#platform/ui/PackageItem'
import type { Align, VerticalAlign } from '#platform/util/align'
import { ROOM_BEFORE } from '#platform/util/align'
import type { Color } from '#platform/util/Color'
import type { Size } from '#platform/util/geometry'

type Fit = 'none' | 'contain' | 'cover' | 'stretch'

/** Shows the item that its URL names: a picture, a movie clip or a component. */
export class FuiLoader extends FuiObject {
  readonly contentCache = new Map<string, FuiComponent>()
  /** Keeps components for the next time that their URL is set. */
  useCache = false
  /** Builds components over several frames. Meanwhile the loader is empty. */
  asyncLoad = false
  onContentLoaded: (() => void) | null = null

  private _url = ''
  private _failed = false
  /** The component that `asyncLoad` is building. */
  private coming: { cancel(): void } | null = null
  private _align: Align = 'left'
  private _verticalAlign: VerticalAlign = 'top'
  private _fit: Fit = 'none'
  private _autoSize = false

  /** The image, movie clip or component that is shown. */
  private content: FuiObject | null = null
  private _component: FuiComponent | null = null
  private clip: FuiMovieClip | null = null
  /** Kept for the next picture, because a new node costs much more than another frame. */
  private image: FuiImage | null = null
  /** The content's original size. */
  private source: Size = { width: 0, height: 0 }
  /** The item of the picture shown. Its texture must not be freed meanwhile. */
  private item: PackageItem | null = null
  /** A frame that was set from outside; the loader destroys it. */
  private ownFrame: SpriteFrame | null = null
  /** The content starts at the top left corner. If the loader has another pivot, this extra node is needed for that. */
  private corner: SceneNode | null = null
  private arrangedWidth = 0
  private arrangedHeight = 0

  /** "" clears the loader. The content is loaded, and `onContentLoaded` called, within the assignment, except with `asyncLoad`. */
  get url(): string {
    return this._url
  }

  set url(value: string) {
    const url = value || ''
    if (this.isDisposed || (url === this._url && !this._failed && !this.ownFrame)) return
    this.empty()
    this._url = url
    this.fuiPropertyWritten('icon')
    if (url === '') return
    this.finish(this.load(url))
  }

  private finish(isShown: boolean): void {
    this._failed = !isShown && !this.coming
    if (isShown && this.onContentLoaded) guard(this.onContentLoaded)
  }

  override get icon(): string {
    return this.url
  }

  override set icon(value: string) {
    this.url = value
  }

  /** Available right after `url` was set, except with `asyncLoad`. */
  get component(): FuiComponent | null {
    return this._component
  }

  get failed(): boolean {
    return this._failed
  }

  /** Shows a frame that doesn't come from a package. The loader destroys it when it shows something else. */
  get spriteFrame(): SpriteFrame | null {
    return this.image?.spriteFrame ?? null
  }

  set spriteFrame(frame: SpriteFrame | null) {
    if (this.isDisposed || frame === this.spriteFrame) return
    this.empty()
    this._url = ''
    if (!frame) return
    this.ownFrame = frame
    const image = this.ensureImage()
    image.spriteFrame = frame
    image.spriteType = 'simple'
    this.show(image, frame.originalSize)
  }

  get align(): Align {
    return this._align
  }

  set align(value: Align) {
    if (value === this._align) return
    this._align = value
    this.arrange()
  }

  get verticalAlign(): VerticalAlign {
    return this._verticalAlign
  }

  set verticalAlign(value: VerticalAlign) {
    if (value === this._verticalAlign) return
    this._verticalAlign = value
    this.arrange()
  }

  /** Only `stretch` changes the size of components; the others scale pictures only. */
  get fit(): Fit {
    return this._fit
  }

  set fit(value: Fit) {
    if (value === this._fit) return
    this._fit = value
    this.arrange()
  }

  /** Whether the loader takes the size of its content. */
  get autoSize(): boolean {
    return this._autoSize
  }

  set autoSize(value: boolean) {
    if (value === this._autoSize) return
    this._autoSize = value
    this.arrange()
  }

  get fillMethod(): FillMethod {
    return this.image?.fillMethod ?? 'none'
  }

  set fillMethod(method: FillMethod) {
    if (method !== this.fillMethod) this.ensureImage().fillMethod = method
  }

  /** 0 to 1. */
  get fillAmount(): number {
    return this.image?.fillAmount ?? 1
  }

  set fillAmount(amount: number) {
    if (amount !== this.fillAmount) this.ensureImage().fillAmount = amount
  }

  clear(): void {
    this.url = ''
  }

  /** Disposes all kept components except the one that is shown. */
  clearCache(): void {
    for (const [url, component] of this.contentCache) {
      if (component === this._component) continue
      this.contentCache.delete(url)
      component.dispose()
    }
  }

  // --- what is shown

  /** False if there is nothing to show, or not yet. */
  private load(url: string): boolean {
    const kept = this.useCache ? this.contentCache.get(url) : undefined
    if (kept && !kept.isDisposed) return this.showComponent(kept)
    const item = FuiPackage.itemByUrl(url)
    if (item?.kind === 'image') return this.showPicture(item)
    if (item?.kind === 'movieClip') return this.showClip(item)
    if (item?.kind !== 'component') return false
    if (this.asyncLoad) {
      this.loadLater(url, item)
      return false
    }
    const made = FuiPackage.createFromUrl<FuiComponent>(url)
    return made !== null && this.showNew(url, made)
  }

  private loadLater(url: string, { owner, name }: PackageItem): void {
    const come = (made: FuiObject | null) => {
      this.coming = null
      this.finish(made !== null && this.showNew(url, made as FuiComponent))
    }
    this.coming = FuiPackage.createAsync(owner.name, name, come, () => come(null))
  }

  private showNew(url: string, component: FuiComponent): boolean {
    if (this.useCache) this.contentCache.set(url, component)
    return this.showComponent(component)
  }

  private showComponent(component: FuiComponent): boolean {
    this._component = component
    return this.show(component, component)
  }

  private showPicture(item: PackageItem): boolean {
    if (!item.spriteFrame) return false
    this.item = item
    item.owner.fuiAddUser()
    const image = this.ensureImage()
    image.fuiShowItem(item)
    return this.show(image, item)
  }

  private showClip(item: PackageItem): boolean {
    this.clip = item.fuiFrames.length > 0 ? FuiPackage.createFromUrl<FuiMovieClip>(item.url) : null
    return this.clip !== null && this.show(this.clip, item)
  }

  private show(content: FuiObject, { width, height }: Size): boolean {
    this.content = content
    this.source = { width, height }
    content.fuiHost = this
    content.fuiUpdateGray()
    if (content !== this._component) content.color = this.color
    this.arrange()
    return true
  }

  private ensureImage(): FuiImage {
    this.image ??= new FuiImage()
    return this.image
  }

  private empty(): void {
    this.coming?.cancel()
    this.coming = null
    const component = this._component
    this._component = null
    this.content = null
    this._failed = false
    if (component && this.contentCache.get(this._url) === component) {
      component.node.removeFromParent()
      component.fuiHost = null
      component.fuiUpdateGray()
    } else component?.dispose()
    this.clip?.dispose()
    this.clip = null
    if (this.image) this.image.spriteFrame = null
    this.item?.owner.fuiRemoveUser()
    this.item = null
    this.ownFrame?.destroy()
    this.ownFrame = null
  }

  // --- where it stands

  private arrange(): void {
    this.arrangedWidth = this.width
    this.arrangedHeight = this.height
    const content = this.content
    if (!content || content.isDisposed || this.isDisposed) return
    this.hang(content)
    const own = this._component ?? this.source
    if (this._autoSize) this.setSize(own.width, own.height)
    const { width, height } = this.sizeOf(own)
    content.setSize(width, height)
    const left = (this.width - width) * ROOM_BEFORE[this._align]
    const top = (this.height - height) * ROOM_BEFORE[this._verticalAlign]
    content.setPosition(content.x - content.fuiLeft + left, content.y - content.fuiTop + top)
  }

  /** A loader without a size takes that of its first content. */
  protected override setup(data: ObjectData): void {
    super.setup(data)
    if (!data.size && this.content) this.fuiInitSize(this.source.width, this.source.height)
  }

  private sizeOf(own: Size): Size {
    if (this._fit === 'stretch') return this
    if (this._fit === 'none' || this._component) return own
    const pick = this._fit === 'contain' ? Math.min : Math.max
    const scale = pick(this.width / (own.width || 1), this.height / (own.height || 1))
    return { width: own.width * scale, height: own.height * scale }
  }

  private hang(content: FuiObject): void {
    if (!this.corner && (this.pivotX !== 0 || this.pivotY !== 0)) {
      this.corner = new SceneNode()
      this.node.addChild(this.corner)
    }
    this.corner?.setPosition(-this.pivotX * this.width, this.pivotY * this.height)
    const parent = this.corner ?? this.node
    if (content.node.parent !== parent) parent.addChild(content.node)
  }

  override setPivot(x: number, y: number, asAnchor = false): void {
    super.setPivot(x, y, asAnchor)
    this.arrange()
  }

  protected override fuiBoxChanged(): void {
    if (this.width !== this.arrangedWidth || this.height !== this.arrangedHeight) this.arrange()
    super.fuiBoxChanged()
  }

  override ensureSize(): void {
    this._component?.ensureSize()
    super.ensureSize()
  }

  // --- what passes through

  protected override fuiApplyGray(): void {
    this.content?.fuiUpdateGray()
  }

  protected override fuiApplyColor(color: Color): void {
    if (this.content && this.content !== this._component) this.content.color = color
  }

  override fuiHit(globalX: number, globalY: number): FuiObject | null {
    if (!this.touchable || !this.node.active) return null
    return this._component?.fuiHit(globalX, globalY) ?? super.fuiHit(globalX, globalY)
  }

  protected override fuiDisposeChildren(): void {
    this.empty()
    for (const component of this.contentCache.values()) component.dispose()
    this.contentCache.clear()
    this.image?.dispose()
  }
}

registerKind('loader', FuiLoader)
