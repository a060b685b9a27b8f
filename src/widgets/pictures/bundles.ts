/** Functions that load assets from bundles. */
import type { Asset } from '#platform/engine/assets/Asset'
import { assets } from '#platform/engine/assets/assets'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** `step`: what could not be loaded. */
export type LoadFailed = (error: Error, step: 'bundle' | 'folder') => void

/** Calls `done` at once if the bundle is loaded. */
export function withBundle(name: string, done: (bundle: Bundle) => void, failed: LoadFailed): void {
  const loaded = assets.getBundle(name)
  if (loaded) done(loaded)
  else assets.loadBundle(name, null, (error, bundle) => (bundle ? done(bundle) : failed(error as Error, 'bundle')))
}

/** Loads all assets of a folder; "" is the whole bundle. */
export function withFolder(bundleName: string, folder: string, done: (bundle: Bundle) => void, failed: LoadFailed): void {
  const loaded = (bundle: Bundle, assets: readonly Asset[]) => {
    // Whoever was the last to show something of the folder may have released it while this load waited for the rest.
    if (assets.every((asset) => asset.isValid)) done(bundle)
    else withFolder(bundleName, folder, done, failed)
  }
  withBundle(bundleName, (bundle) => bundle.loadDir(folder, null, (error, all) => (all ? loaded(bundle, all) : failed(error as Error, 'folder'))), failed)
}

/** Registers the package of a loaded folder. Returns an error if the package doesn't have the item. */
export function addPackage(bundle: Bundle, folder: string, pkgName: string, itemName: string): Error | null {
  const added = FuiPackage.add(bundle, folder ? `${folder}/${pkgName}` : pkgName)
  return added?.item(itemName) ? null : new Error(`bundle "${bundle.name}" has no "${itemName}" in a package "${pkgName}"`)
}
