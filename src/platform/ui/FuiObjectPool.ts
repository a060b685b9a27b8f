import { now, timers } from '#platform/engine/time'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { fuiHooks } from '#platform/ui/hooks'

/** Making objects ahead of need: how often, and how long at a time. */
export const BUILD_PERIOD = 20
const BUILD_TIME = 100

/**
 * Objects that nobody shows, by the URL of their item. They keep class, listeners and last state: whoever takes
 * one fills it completely.
 */
export class FuiObjectPool {
  /** Shared by all lists, for the whole run. */
  static readonly common = new FuiObjectPool()

  private readonly byUrl = new Map<string, FuiObject[]>()

  /** The oldest of the shared pool, then the oldest of this one, then a new one; null for what names no item. */
  getObject(url: string): FuiObject | null {
    const key = FuiPackage.normalizeUrl(url)
    if (!key) return null
    return FuiObjectPool.common.take(key) ?? this.take(key) ?? FuiPackage.createFromUrl(key)
  }

  returnObject(object: FuiObject): void {
    const key = FuiPackage.normalizeUrl(object.resourceUrl)
    if (!key || object.isDisposed) return
    const waiting = this.byUrl.get(key)
    if (!waiting) this.byUrl.set(key, [object])
    else if (!waiting.includes(object)) waiting.push(object)
  }

  objNum(url: string): number {
    const waiting = this.byUrl.get(FuiPackage.normalizeUrl(url) ?? '') ?? []
    return waiting.reduce((sum, object) => sum + (object.isDisposed ? 0 : 1), 0)
  }

  /** The oldest of the shared pool. */
  getObjectNoCreate(url: string): FuiObject | null {
    return FuiObjectPool.common.take(FuiPackage.normalizeUrl(url) ?? '')
  }

  /** Keeps `count` objects of that URL ready in the shared pool; they are made between frames. */
  preloadItem(url: string, count: number): void {
    const missing = FuiPackage.normalizeUrl(url) ? count + 1 - FuiObjectPool.common.objNum(url) : 0
    if (missing <= 0) return
    let made = 0
    const stopWhenFull = () => {
      const isFull = FuiObjectPool.common.objNum(url) === count
      if (isFull) timers.clear(timer)
      return isFull
    }
    const build = () => {
      if (stopWhenFull()) return
      made += makeAhead(url, missing - made, stopWhenFull)
      if (made >= missing) timers.clear(timer)
    }
    const timer = timers.every(build, BUILD_PERIOD)
  }

  clear(): void {
    const all = [...this.byUrl.values()].flat()
    this.byUrl.clear()
    for (const object of all) object.dispose()
  }

  /** Moves all objects into another pool, oldest first. */
  fuiMoveTo(pool: FuiObjectPool): void {
    const all = [...this.byUrl.values()].flat()
    this.byUrl.clear()
    for (const object of all) pool.returnObject(object)
  }

  private take(key: string): FuiObject | null {
    const waiting = this.byUrl.get(key)
    while (waiting && waiting.length > 0) {
      const object = waiting.shift() as FuiObject
      if (object.isDisposed) continue
      if (object.constructor === FuiPackage.fuiClassOf(key)) return object
      // Another class has been bound to the item since: nobody can use this one any more.
      object.dispose()
    }
    return null
  }

  private drop(pkg: FuiPackage): void {
    for (const [key, waiting] of [...this.byUrl]) {
      const gone = waiting.filter((object) => object.packageItem?.owner === pkg)
      if (gone.length === 0) continue
      const left = waiting.filter((object) => !gone.includes(object))
      if (left.length > 0) this.byUrl.set(key, left)
      else this.byUrl.delete(key)
      for (const object of gone) object.dispose()
    }
  }

  static {
    FuiPackage.fuiOnRemoved((pkg) => FuiObjectPool.common.drop(pkg))
  }
}

/**
 * Puts up to `count` new objects into the shared pool, as many as the time allows, and answers how many.
 * `onMade` runs after each one.
 */
export function makeAhead(url: string, count: number, onMade: () => void): number {
  const start = now()
  for (let made = 1; made <= count; made++) {
    const object = FuiPackage.createFromUrl(url)
    if (object) FuiObjectPool.common.returnObject(object)
    onMade()
    const spent = now() - start
    if (spent <= BUILD_TIME) continue
    fuiHooks.log('warning', 'asyncLoadFuiItem', `asyncLoadFuiItem TimeOut=============================${spent}`)
    return made
  }
  return Math.max(0, count)
}
