import type { FuiWindow } from '#platform/ui/FuiWindow'

/** Functions of the game that the UI calls. The game sets them once, right after the root was made. */
export interface FuiHooks {
  /** `tag`: name of the operation. */
  log(level: 'debug' | 'warning' | 'error', tag: string, ...parts: unknown[]): void
  badChildIndex(operation: string, index: number): void
  windowAdded(window: FuiWindow): void
  windowRemoved(): void
  /** Tells the root of every resize. */
  onResize(listener: () => void): void
  /** Each package name once. */
  packageAdded(bundle: string, packageName: string): void
  packageRemoving(idOrName: string): void
}

export const fuiHooks: FuiHooks = {
  log() {},
  badChildIndex() {},
  windowAdded() {},
  windowRemoved() {},
  onResize() {},
  packageAdded() {},
  packageRemoving() {},
}
