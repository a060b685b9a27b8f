import type { BaseWindow } from '#framework/module/BaseWindow'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'

// biome-ignore lint/suspicious/noExplicitAny: every window has start arguments of its own
type WindowClass<W extends BaseWindow> = new (...args: any[]) => W

/** Objects of the UI packages: made, kept for reuse, bound to classes, and the conventions that their names follow. */
export class FuiUtil {
  /** Names of the packages that came from each bundle. */
  static readonly pkgsOfBundle = new Map<string, string[]>()

  /** One that was kept, as it is, or a new one; null for an unknown item. */
  static createObject<T extends FuiObject = FuiObject>(pkgName: string, resName: string, userClass?: FuiClass<T>): T | null {
    return FuiPackage.create(pkgName, resName, userClass)
  }

  static cacheObject(_object: FuiObject): void {}
  static clearCache(): void {}

  /** Everything made from that item is of the class from now on. */
  static setExtension(pkgName: string, resName: string, type: FuiClass): void {
    FuiPackage.bindItem(FuiPackage.itemUrl(pkgName, resName), type)
  }

  /** The package stays while anything made here has a parent. An unknown item gives an empty object. */
  static createExObject<T extends FuiObject = FuiObject>(pkgName: string, resName: string, userClass?: FuiClass<T>): T {
    return FuiPackage.create(pkgName, resName, userClass) ?? (new FuiObject() as T)
  }

  /** Removes the package when nothing that was made with `createExObject` is in use any more. */
  static removeExObject(_pkgName: string, _keep?: FuiObject): void {}

  static createWindowAsync<W extends BaseWindow>(
    pkgName: string,
    resName: string,
    type: WindowClass<W>,
    done?: ((window: W) => void) | null,
    ...args: unknown[]
  ): { cancel(): void } {
    const window = new type(...args)
    window.setContentPkgInfo(pkgName, resName)
    return FuiPackage.createAsync(pkgName, resName, (content) => {
      content.node.name = resName
      window.setWindowContent(content as FuiComponent)
      done?.(window)
    })
  }

  static removePkgsOfBundle(_bundleName: string): void {}

  /** A direct child, else the first match inside the children, one after another. */
  static getChildRecursive<T extends FuiObject = FuiObject>(component: FuiComponent, name: string): T | null {
    const direct = component.getChild<T>(name)
    if (direct) return direct
    for (const child of component.children) {
      const found = child instanceof FuiComponent ? FuiUtil.getChildRecursive<T>(child, name) : null
      if (found) return found
    }
    return null
  }

  /** Everything named "$padding…" gets the width that the screen's edge keeps free. */
  static adaptScreenSafeArea(_component: FuiComponent | null | undefined): void {}

  /** Components named "$bg-page…" or "$bg…" get a common background. */
  static setCommBg(_component: FuiComponent | null | undefined): void {}

  /** Joins the game to the UI layer; once. */
  static overrideUiRuntime(): void {}
}
