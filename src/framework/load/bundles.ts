/** Functions that load assets from bundles. */
import type { Asset } from '#platform/engine/assets/Asset'
import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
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
  const loaded = (bundle: Bundle, found: readonly Asset[]) => {
    // Whoever was the last to show something of the folder may have released it while this load waited for the rest.
    if (found.every((asset) => asset.isValid)) done(bundle)
    else withFolder(bundleName, folder, done, failed)
  }
  withBundle(bundleName, (bundle) => bundle.loadDir(folder, null, (error, all) => (all ? loaded(bundle, all) : failed(error as Error, 'folder'))), failed)
}

/** Loads the folder of a package for `addPackage`. `folder`: where our own build puts it; elsewhere in the bundle it is found too. */
export function withPackage(bundleName: string, folder: string, pkgName: string, done: (bundle: Bundle) => void, failed: LoadFailed): void {
  withBundle(bundleName, (bundle) => withFolder(bundleName, folderOf(bundle, folder, pkgName), done, failed), failed)
}

/** Registers a package whose folder is loaded. Returns an error if the package doesn't have the item. */
export function addPackage(bundle: Bundle, folder: string, pkgName: string, itemName: string): Error | null {
  const added = FuiPackage.add(bundle, inside(folderOf(bundle, folder, pkgName), pkgName))
  return added?.item(itemName) ? null : new Error(`bundle "${bundle.name}" has no "${itemName}" in a package "${pkgName}"`)
}

function folderOf(bundle: Bundle, usual: string, pkgName: string): string {
  const path = inside(usual, pkgName)
  if (bundle.has(path, BufferAsset) || bundle.has(inside(path, pkgName), BufferAsset)) return usual
  const found = bundle.list('', BufferAsset).find((entry) => `/${entry.path}`.endsWith(`/${pkgName}`))
  return found ? found.path.slice(0, -pkgName.length - 1) : usual
}

function inside(folder: string, name: string): string {
  return folder ? `${folder}/${name}` : name
}
