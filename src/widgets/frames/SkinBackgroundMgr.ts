import { BundleDefine } from '#common/define/Enums'
import { Log } from '#common/Log'
import { addPackage, withPackage } from '#framework/load/bundles'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The large scenery behind a skin. Folder, package and component of each have the same name. */
export class SkinBackgroundMgr {
  private static instance: SkinBackgroundMgr | null = null

  /** The container whose background was asked for by name last. */
  private latest: FuiComponent | null = null
  /** The latest request by a skin's id, and the background that it has created. */
  private request: { container: FuiComponent; skinId: number | null | undefined } | null = null
  private background: FuiObject | null = null

  static get inst(): SkinBackgroundMgr {
    SkinBackgroundMgr.instance ??= new SkinBackgroundMgr()
    return SkinBackgroundMgr.instance
  }

  // --- by name

  /** Shows a background in a container. Without package or item the background is removed; without a container, this concerns the last one. */
  createSkinBgRes(container?: FuiComponent | null, pkgName?: string | null, itemName?: string | null): void {
    if (!container || !pkgName || !itemName) {
      loaderIn(container ?? this.latest)?.clear()
      return
    }
    this.latest = container
    const loader = ImageLoaderCom.inside(container, ImageLoaderCom.create)
    loader.setImageScale(1)
    loader.loadFuiObj(BundleDefine.SKIN_BACKGROUND, pkgName, itemName, null, (object) => fill(container, object), null, itemName)
  }

  dispose(): void {
    loaderIn(this.latest)?.dispose()
    this.latest = null
  }

  // --- by skin

  createRoleSkinBgRes(
    bundleName: string,
    skinId: number | null | undefined,
    container: FuiComponent,
    done?: ((background: FuiObject) => void) | null,
    failed?: ((error: Error) => void) | null,
  ): void {
    const isUnderWay = container.numChildren === 0 && this.request?.container === container && this.request.skinId === skinId
    if (isUnderWay) return
    this.clearSkinBg()
    const request = { container, skinId }
    this.request = request
    const name = skinId && RoleSkinConfig.inst.getTypeData(skinId)?.bigBgRes
    if (!name) return
    const fail = (error: Error) => {
      if (this.request !== request) return
      Log.e('SkinBackgroundMgr', error)
      this.request = null
      failed?.(error)
    }
    withPackage(
      bundleName,
      name,
      name,
      (bundle) => {
        if (this.request !== request || container.isDisposed) return
        const error = addPackage(bundle, name, name, name)
        if (error) return fail(error)
        this.background = FuiUtil.createExObject(name, name)
        fill(container, this.background)
        done?.(this.background)
      },
      fail,
    )
  }

  /** Empties the container of the skin's background. */
  clearSkinBg(): void {
    const { background } = this
    this.request = null
    this.background = null
    if (!background) return
    const pkgName = background.packageItem?.owner.name ?? ''
    background.parent?.removeChildren()
    background.dispose()
    FuiUtil.removeExObject(pkgName)
  }
}

function loaderIn(container: FuiComponent | null): ImageLoaderCom | undefined {
  return container?.children.find((child) => child instanceof ImageLoaderCom)
}

function fill(container: FuiComponent, object: FuiObject): void {
  container.addChild(object)
  object.clearRelations()
  object.setPosition(0, 0)
  object.setSize(container.width, container.height)
  object.addRelation(container, 'size')
}
