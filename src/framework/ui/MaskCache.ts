import { createObject } from '#framework/ui/packageObjects'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** One mask for all components that are clipped to the same shape. */
export class MaskCache {
  private static _inst: MaskCache | null = null

  /** By package name, then by item URL. */
  private readonly masks = new Map<string, Map<string, FuiObject>>()

  static get inst(): MaskCache {
    MaskCache._inst ??= new MaskCache()
    return MaskCache._inst
  }

  get(pkgName: string, resName: string): FuiObject | null {
    const url = FuiPackage.itemUrl(pkgName, resName)
    const known = this.masks.get(pkgName)?.get(url)
    if (known) return known
    const mask = createObject(pkgName, resName)
    if (mask) this.store(pkgName, url, mask)
    return mask
  }

  /** Call it before the package is removed. */
  clearByPackage(idOrName: string): void {
    const name = FuiPackage.get(idOrName)?.name ?? idOrName
    const masks = this.masks.get(name)
    this.masks.delete(name)
    for (const mask of masks?.values() ?? []) mask.dispose()
  }

  private store(pkgName: string, url: string, mask: FuiObject): void {
    const masks = this.masks.get(pkgName) ?? new Map<string, FuiObject>()
    masks.set(url, mask)
    this.masks.set(pkgName, masks)
  }
}
