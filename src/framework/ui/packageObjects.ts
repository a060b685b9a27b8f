import { Log } from '#common/Log'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** By item URL. */
const cachedObjects = new Map<string, FuiObject[]>()
/** The objects that keep a package loaded, by the package's name. */
const objectsOfPackage = new Map<string, FuiObject[]>()

/** Returns the object that was cached last, in its last state, or a new one; null for an unknown item. */
export function createObject<T extends FuiObject>(pkgName: string, resName: string, userClass?: FuiClass<T>): T | null {
  const ready = cachedObjects.get(FuiPackage.itemUrl(pkgName, resName))?.pop()
  return (ready as T | undefined) ?? FuiPackage.create(pkgName, resName, userClass)
}

export function cacheObject(object: FuiObject): void {
  const url = object.packageItem?.url
  if (!url) return
  const stack = cachedObjects.get(url)
  if (stack) stack.push(object)
  else cachedObjects.set(url, [object])
}

export function clearCache(): void {
  const stacks = [...cachedObjects.values()]
  cachedObjects.clear()
  for (const object of stacks.flat()) object.dispose()
}

export function createExObject<T extends FuiObject>(pkgName: string, resName: string, userClass?: FuiClass<T>): T {
  const object = FuiPackage.create(pkgName, resName, userClass)
  if (!object) {
    console.error('FuiUtil/createExObject 不存在包：', pkgName, '资源名称：', resName)
    return new FuiComponent() as FuiObject as T
  }
  const objects = objectsOfPackage.get(pkgName)
  if (objects) objects.push(object)
  else objectsOfPackage.set(pkgName, [object])
  removeExObject(pkgName, object)
  return object
}

export function removeExObject(pkgName: string, keep?: FuiObject): void {
  const objects = objectsOfPackage.get(pkgName)
  if (!objects) return
  const used = objects.filter((object) => object.parent || object === keep)
  objectsOfPackage.set(pkgName, used)
  if (used.length > 0) return
  FuiPackage.remove(pkgName)
  Log.i('FuiUtil', 'removeExObject', 'removePackage', pkgName)
}
