import type { FuiObject } from '#platform/ui/FuiObject'

export class FuiObjectPool {
  /** Shared by all lists, for the whole run. */
  static readonly common = new FuiObjectPool()

  getObject(_url: string): FuiObject | null {
    return null
  }

  returnObject(_object: FuiObject): void {}

  objNum(_url: string): number {
    return 0
  }

  /** Oldest of the shared pool. */
  getObjectNoCreate(_url: string): FuiObject | null {
    return null
  }

  preloadItem(_url: string, _count: number): void {}

  clear(): void {}
}
