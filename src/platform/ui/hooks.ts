import type { FuiWindow } from '#platform/ui/FuiWindow'

/** Functions of the game that the UI calls. The game sets them once, after making the root. */
export interface FuiHooks {
  /** `tag`: name of the operation. */
  log(level: 'debug' | 'warning' | 'error', tag: string, ...parts: unknown[]): void
  badChildIndex(operation: string, index: number): void
  windowAdded(window: FuiWindow): void
  windowRemoved(): void
  /** The listener has to be called at each resize of the screen. */
  onResize(listener: () => void): void
  /** Called once for each package name. */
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
