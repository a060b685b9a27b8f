import { now, timers } from '#platform/engine/time'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { fuiHooks } from '#platform/ui/hooks'

/** Objects for pools are made in slices: the time between two slices, and of each slice, in ms. */
export const BUILD_PERIOD = 20
const BUILD_TIME = 100

/** Unused objects, by the URL of their item. They keep their listeners and last state, so whoever takes one has to set everything anew. */
export class FuiObjectPool {
  /** Shared by all lists, and never emptied by itself. */
  static readonly common = new FuiObjectPool()

  private readonly byUrl = new Map<string, FuiObject[]>()

  /** Takes an object from the shared pool, else from this one, else makes one. null if the URL names no item. */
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

  /** Takes an object from the shared pool; null if there is none. */
  getObjectNoCreate(url: string): FuiObject | null {
    return FuiObjectPool.common.take(FuiPackage.normalizeUrl(url) ?? '')
  }

  /** Makes objects between frames until the shared pool has `count` of that URL, and the one more that `asyncNumItems` needs to fill a list at once. */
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
      // The game has bound another class to the item since, so this object can't be used any more.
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

/** Makes up to `count` objects for the shared pool, as far as one slice's time allows, and returns how many. `onMade` is called after each one. */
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
