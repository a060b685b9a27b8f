import type { AlignType, FixType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { addPackage, withBundle, withPackage } from '#framework/load/bundles'
import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { assets } from '#platform/engine/assets/assets'
import type { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { Texture } from '#platform/engine/render/Texture'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ColorValue, FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Rect, Size, Vec2 } from '#platform/util/geometry'
import { holderAt } from '#widgets/pictures/holderAt'
import { LoadedPicture, PARENT_SIZE } from '#widgets/pictures/LoadedPicture'
import { selectPage } from '#widgets/selectPage'
import { webAddress } from '#widgets/web/webAddress'

/** Pages of the controller "loadStatus". */
export enum ImageLoaderStatus {
  LOADING,
  SUCCESS,
  ERROR,
}

type Done<T> = ((result: T) => void) | null
type Failed = Done<Error>

/** A running load. Its results are ignored if the loader has started another one. */
interface Request {
  key: string
  /** "" for a web image. */
  bundle: string
  failed?: Failed
  /** Callbacks that wait for an object of a package. */
  waiting: ((object: FuiObject) => void)[]
}

const FULL = 'ImageLoaderCom'
const LITE = 'ImageLoaderComLite'

/** Free loaders by their item. */
const pools: Readonly<Record<string, ImageLoaderCom[]>> = { [FULL]: [], [LITE]: [] }
/** Loaders that show or load something. */
const busy = new Set<ImageLoaderCom>()

/**
 * Shows things that are not in a screen's own package: a picture from a bundle or from the web, or an object of a package
 * in a bundle. `create` reuses the loaders that it has made, so nobody may use a loader after it or its container was disposed.
 */
export class ImageLoaderCom extends FuiComponent {
  curFuiObj: FuiObject | null = null

  private box!: FuiComponent
  /** All others were put in by somebody who took it for an empty holder. */
  private ownChildren!: readonly FuiObject[]
  private picture!: LoadedPicture
  private request: Request | null = null
  private pkgName: string | null = null
  private status = ImageLoaderStatus.LOADING
  private showsLoading = true
  private isPooled = false
  /** false: it stands in a package, where a controller's page may hide it for good. */
  private isReusable = false

  /** Fills the container and follows its size; a given width or height takes the place of the container's. */
  static create(container?: FuiComponent | null, width?: number | null, height?: number | null): ImageLoaderCom {
    return ImageLoaderCom.take(FULL, container, width, height)
  }

  /** A loader that shows no signs for loading and failure. */
  static createLite(container?: FuiComponent | null, width?: number | null, height?: number | null): ImageLoaderCom {
    return ImageLoaderCom.take(LITE, container, width, height)
  }

  /** The container itself if it is a loader; else the loader in it, or a new one. A package may have a picture or shape as container: then the loader is over that. */
  static inside(container: FuiObject, create = ImageLoaderCom.createLite): ImageLoaderCom {
    const holder = holderAt(container)
    if (holder instanceof ImageLoaderCom) return holder
    return holder.children.find((child) => child instanceof ImageLoaderCom) ?? create(holder)
  }

  /** Whether something of the bundle is shown or awaited, if only on a closed screen that is kept. */
  static isUsing(bundleName: string): boolean {
    return [...busy].some(({ request }) => request?.bundle === bundleName)
  }

  private static take(item: string, container?: FuiComponent | null, width?: number | null, height?: number | null): ImageLoaderCom {
    const pooled = pools[item].pop()
    pooled?.init()
    const loader = pooled ?? FuiPackage.create(UIDefine.commui, item, ImageLoaderCom)!
    loader.isReusable = true
    loader.setSize(width || (container?.width ?? loader.initWidth), height || (container?.height ?? loader.initHeight))
    if (container) {
      container.addChild(loader)
      loader.addRelation(container, 'size')
    }
    return loader
  }

  override onConstruct(): void {
    super.onConstruct()
    this.box = this.getChild('box')
    this.ownChildren = [...this.children]
    this.init()
  }

  /** Resets everything that the last owner has changed. */
  private init(): void {
    this.isPooled = false
    this.showsLoading = true
    this.name = ''
    this.visible = true
    this.alpha = 1
    this.rotation = 0
    this.enabled = true
    this.sortingOrder = 0
    this.setPivot(0, 0, true)
    this.setPosition(0, 0)
    this.setScale(1, 1)
    this.setColor('#FFFFFF')
    this.picture = new LoadedPicture(this, this.box)
    this.status = ImageLoaderStatus.LOADING
    // No load has begun yet, so no sign is shown.
    this.showSign(ImageLoaderStatus.SUCCESS)
    this.updateTexture()
  }

  // --- state

  override get isDisposed(): boolean {
    return this.isPooled || super.isDisposed
  }

  /** Bundle and path, or the address, of what it shows or loads. */
  get source(): string {
    return this.request?.key ?? ''
  }

  get loadStatus(): ImageLoaderStatus {
    return this.status
  }

  set loadStatus(status: ImageLoaderStatus) {
    this.status = status
    this.showSign(status)
  }

  /** false: the old picture stays until the new one is there. */
  set showLoading(on: boolean) {
    this.showsLoading = on
    if (!on && this.status === ImageLoaderStatus.LOADING) this.showSign(ImageLoaderStatus.SUCCESS)
  }

  get curTexture(): Texture | null {
    return this.picture.source?.texture ?? null
  }

  get sprite(): Sprite {
    return this.picture.sprite
  }

  private showSign(page: ImageLoaderStatus): void {
    selectPage(this, 'loadStatus', page)
  }

  // --- loading: a repeated request for the same thing does nothing, even if the first one has failed

  loadBundle(bundleName: string, path: string | number, done?: Done<SpriteFrame>, failed?: Failed): void {
    const request = this.begin(`${bundleName}/${path}`, bundleName, failed)
    if (!request) return
    const show = (frame: SpriteFrame) => {
      if (this.showPicture(request, frame)) done?.(frame)
    }
    withBundle(
      bundleName,
      (bundle) => {
        const ready = bundle.get(String(path), SpriteFrame)
        if (ready) show(ready)
        else bundle.load(String(path), SpriteFrame, (error, frame) => (frame ? show(frame) : this.fail(request, 'loadBundle.loadItem', error as Error)))
      },
      (error) => this.fail(request, 'loadBundle', error),
    )
  }

  loadUrl(url: string, done?: Done<Texture>, failed?: Failed): void {
    const request = this.begin(url, '', failed)
    if (!request) return
    assets.loadRemoteImage(webAddress(url), (error, texture) => {
      if (!texture) this.fail(request, 'loadUrl', error as Error)
      else if (this.showPicture(request, new SpriteFrame(texture))) done?.(texture)
    })
  }

  /** When the same object is requested again, that callback is called too; at once if the object is shown already. */
  loadFuiObj<T extends FuiObject = FuiObject>(
    bundleName: string,
    pkgName: string,
    itemName: string,
    type?: FuiClass<T> | null,
    done?: Done<T>,
    failed?: Failed,
    folder = '',
  ): void {
    const isShown = this.status === ImageLoaderStatus.SUCCESS && this.request?.waiting.length === 0
    const request = this.begin(`${bundleName}/${pkgName}/${itemName}`, bundleName, failed, pkgName)
    const callDone = (object: FuiObject) => done?.(object as T)
    if (!request && isShown && this.curFuiObj) callDone(this.curFuiObj)
    else this.request?.waiting.push(callDone)
    if (!request) return
    withPackage(
      bundleName,
      folder,
      pkgName,
      (bundle) => {
        if (request !== this.request) return
        this.clearContent(pkgName)
        const error = addPackage(bundle, folder, pkgName, itemName)
        if (error) this.fail(request, 'FuiUtil.createExObject', error)
        else this.showObject(request, FuiUtil.createExObject(pkgName, itemName, type ?? undefined), pkgName)
      },
      (error, step) => this.fail(request, step === 'bundle' ? 'loadBundle' : 'loadBundle.loadDir', error),
    )
  }

  /** Shows nothing. A load that is still running is ignored. */
  clear(): void {
    this.request = null
    busy.delete(this)
    this.clearContent()
    this.showSign(ImageLoaderStatus.SUCCESS)
  }

  private begin(key: string, bundle: string, failed?: Failed, pkgName?: string): Request | null {
    if (this.isDisposed || (key === this.request?.key && !this.picture.isLost)) return null
    this.request = { key, bundle, failed, waiting: [] }
    busy.add(this)
    if (this.showsLoading) {
      this.clearContent(pkgName)
      this.loadStatus = ImageLoaderStatus.LOADING
    }
    return this.request
  }

  private showPicture(request: Request, frame: SpriteFrame): boolean {
    if (request !== this.request || this.isDisposed) return false
    this.clearContent()
    this.picture.show(frame)
    this.loadStatus = ImageLoaderStatus.SUCCESS
    return true
  }

  private showObject(request: Request, object: FuiObject, pkgName: string): void {
    this.curFuiObj = this.box.addChild(object)
    this.pkgName = pkgName
    object.center(false, false)
    this.loadStatus = ImageLoaderStatus.SUCCESS
    for (const callDone of request.waiting.splice(0)) callDone(object)
  }

  private fail(request: Request, step: string, error: Error): void {
    if (request !== this.request || this.isDisposed) return
    Log.e(this.packageItem?.name, step, error)
    this.loadStatus = ImageLoaderStatus.ERROR
    request.failed?.(error)
  }

  /** `nextPkgName`: that package is needed again at once. */
  private clearContent(nextPkgName?: string): void {
    if (this.picture.source) this.picture.show(null)
    this.curFuiObj?.dispose()
    this.curFuiObj = null
    if (!this.pkgName || this.pkgName === nextPkgName) return
    FuiUtil.removeExObject(this.pkgName)
    this.pkgName = null
  }

  // --- the place of the picture in the box: at first in the middle, in its own size

  setAlign(align: AlignType): void {
    this.picture.align = align
    this.updateTexture()
  }

  setFixed(fit: FixType): void {
    this.picture.fit = fit
    this.updateTexture()
  }

  clearFixed(): void {
    this.picture.fit = null
    this.picture.resize()
  }

  setImageScale(x = 1, y = x): void {
    this.picture.scale = { x, y }
    this.updateTexture()
  }

  /** Offset to the right and down. */
  setOffset(x = 0, y = 0, scale?: number): void {
    this.picture.offset = { x, y, scale }
    this.updateTexture()
  }

  /** A missing side isn't clipped; -1 means the size of the parent. */
  setClip(width?: number, height?: number): void {
    this.picture.clip = { width, height }
    this.updateTexture()
  }

  setClipContainer(): void {
    this.setClip(PARENT_SIZE, PARENT_SIZE)
  }

  clearClip(): void {
    this.picture.clip = null
    if (this.picture.source) this.picture.show(this.picture.source)
  }

  setColor(color: ColorValue): void {
    this.box.color = color
  }

  /** Shows another part of the picture's texture. */
  setTextureOpt(rect?: Rect, rotated?: boolean, offset?: Vec2, originalSize?: Size): void {
    if (this.curTexture) this.picture.setFrame(new SpriteFrame(this.curTexture, rect, rotated, offset, originalSize))
    else Log.w('ImageLoaderCom', '没有已加载的纹理')
  }

  updateTexture(): void {
    if (!this.isDisposed) this.picture?.layOut()
  }

  override onSizeChanged(): void {
    this.updateTexture()
  }

  // --- disposal

  override dispose(): void {
    if (this.isDisposed) return
    this.clearRelations()
    this.removeFromParent()
    this.node.removeFromParent()
    this.clear()
    for (const child of this.children.filter((one) => !this.ownChildren.includes(one))) child.dispose()
    this.picture.destroy()
    const item = this.packageItem?.name ?? ''
    const pool = this.isReusable ? pools[item] : undefined
    Log.d('ImageLoaderCom', pool ? '回收' : 'Disposed', item)
    if (!pool) {
      super.dispose()
      return
    }
    this.isPooled = true
    pool.push(this)
  }
}

bindToCommUi(ImageLoaderCom, FULL, LITE)
