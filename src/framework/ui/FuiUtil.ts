import { GlobalValue } from '#common/GlobalValue'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { fillBackgrounds } from '#framework/ui/commonBackground'
import { cacheObject, clearCache, createExObject, createObject, removeExObject } from '#framework/ui/packageObjects'
import { joinUiRuntime } from '#framework/ui/uiRuntime'
import { reportError } from '#platform/engine/current'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { reportMissing } from '#platform/ui/missingNames'

// biome-ignore lint/suspicious/noExplicitAny: every window has start arguments of its own
type WindowClass<W extends BaseWindow> = new (...args: any[]) => W

/** A window whose content is being made. */
export interface WindowCreation {
  cancel(): void
  /** The window could not take its content and has been disposed; the error is reported already. */
  onFailed?: (error: unknown) => void
}

/** Makes objects of the UI packages, caches them, binds classes to items, and handles children with special names. */
export class FuiUtil {
  /** Names of the packages that came from each bundle. */
  static readonly pkgsOfBundle = new Map<string, string[]>()

  // --- objects that are used again: only a battle's HUD caches some, everywhere else `FuiPackage.create` does the same

  /** Returns the object that was cached last, in its last state, or a new one; null for an unknown item. */
  static createObject<T extends FuiObject = FuiObject>(pkgName: string, resName: string, userClass?: FuiClass<T>): T | null {
    return createObject(pkgName, resName, userClass)
  }

  /** The next `createObject` of its item returns the object. It must have been removed from its parent. */
  static cacheObject(object: FuiObject): void {
    cacheObject(object)
  }

  static clearCache(): void {
    clearCache()
  }

  // --- objects that keep their package loaded

  /** The package stays loaded while any object made here has a parent. An unknown item gives an empty object. */
  static createExObject<T extends FuiObject = FuiObject>(pkgName: string, resName: string, userClass?: FuiClass<T>): T {
    return createExObject(pkgName, resName, userClass)
  }

  /** Removes the package once nothing made with `createExObject` is in use. */
  static removeExObject(pkgName: string, keep?: FuiObject): void {
    removeExObject(pkgName, keep)
  }

  static removePkgsOfBundle(bundleName: string): void {
    const names = FuiUtil.pkgsOfBundle.get(bundleName) ?? []
    FuiUtil.pkgsOfBundle.delete(bundleName)
    for (const name of names) if (FuiPackage.has(name)) FuiPackage.remove(name)
  }

  // --- classes and windows

  /** From now on, objects made from that item are of the class. */
  static setExtension(pkgName: string, resName: string, type: FuiClass): void {
    try {
      FuiPackage.bindItem(FuiPackage.itemUrl(pkgName, resName), type)
    } catch {
      console.error(`pkgName:${pkgName}    resName:${resName}`)
    }
  }

  /** Makes the window at once and its content in a later frame, after which `done` is called. */
  static createWindowAsync<W extends BaseWindow>(
    pkgName: string,
    resName: string,
    type: WindowClass<W>,
    done?: ((window: W) => void) | null,
    ...args: unknown[]
  ): WindowCreation {
    const window = new type(...args)
    window.setContentPkgInfo(pkgName, resName)
    let isReady = false
    const content = FuiPackage.createAsync(pkgName, resName, (object) => {
      isReady = true
      object.node.name = resName
      try {
        window.setWindowContent(object as FuiComponent)
      } catch (error) {
        reportError(error)
        window.dispose()
        creation.onFailed?.(error)
        return
      }
      done?.(window)
    })
    const creation: WindowCreation = {
      cancel() {
        content.cancel()
        // The window has listened to the screen since it was made, so it has to be disposed.
        if (!isReady) window.dispose()
      },
    }
    return creation
  }

  // --- children by name

  /** Finds a direct child, or else searches each child in turn. */
  static getChildRecursive<T extends FuiObject = FuiObject>(component: FuiComponent, name: string): T {
    return FuiUtil.findChildRecursive<T>(component, name) ?? reportMissing(component, 'child', name)
  }

  static findChildRecursive<T extends FuiObject = FuiObject>(component: FuiComponent, name: string): T | null {
    const direct = component.findChild<T>(name)
    if (direct) return direct
    for (const child of component.children) {
      const found = child instanceof FuiComponent ? FuiUtil.findChildRecursive<T>(child, name) : null
      if (found) return found
    }
    return null
  }

  /** Finds a child by the class that is bound to its item, whatever the child is called. */
  static findChildOfClass<T extends FuiObject>(component: FuiComponent, type: new () => T): T | null {
    for (const child of component.children) {
      const found = child instanceof type ? child : child instanceof FuiComponent ? FuiUtil.findChildOfClass(child, type) : null
      if (found) return found
    }
    return null
  }

  /** Children named "$padding…" get the width that stays free at the screen's edge, and "$betweenPaddings" gets the rest. */
  static adaptScreenSafeArea(component: FuiComponent | null | undefined): void {
    const padding = GlobalValue.screenPaddingWidth
    for (const child of component?.children ?? []) {
      if (child.name.startsWith('$padding')) child.width = padding
      if (component && child.name === '$betweenPaddings') {
        child.x = padding
        child.width = component.width - 2 * padding
      }
      const inner = child instanceof FuiLoader ? child.component : child
      if (inner instanceof FuiComponent) FuiUtil.adaptScreenSafeArea(inner)
    }
  }

  /** Components named "$bg-page…" or "$bg…" get a common background. */
  static setCommBg(component: FuiComponent | null | undefined): void {
    if (component) fillBackgrounds(component)
  }

  // --- runtime

  /** Connects the game to the UI runtime. Called once, as soon as there is a root. */
  static overrideUiRuntime(): void {
    joinUiRuntime(FuiUtil.pkgsOfBundle)
  }
}
