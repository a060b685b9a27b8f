import { ports } from '#platform/engine/current'
import { web } from '#platform/net/web'
import type { FilePort } from '#platform/ports'

/** Storage key of the list of folders that hold patches. */
export const SEARCH_PATHS_KEY = 'HotUpdateSearchPaths'
/** Written last into a folder with patches, so a folder without it is incomplete. */
export const MANIFEST_FILE = 'project.manifest'
/** In the same folder: the version of the app that was patched. A newer app has newer files than these patches. */
export const BASE_FILE = 'patched.version'
export const BUILT_IN_MANIFEST = '@assets/project.manifest'
/** Storage key of a mark that is set while the page reloads. */
const RELOADING_KEY = 'HotUpdateReloading'

/** Throws in a browser, which has no such files. */
export function phoneFiles(): FilePort {
  const { files } = ports()
  if (!files) throw new Error('only phones have files of their own')
  return files
}

/**
 * Called before the first scene of a phone build, so that it runs with the files of the last patch. True: the page has
 * to be loaded again, because an app that was just opened has served the scripts of its package, or a new app those of
 * its old patches.
 */
export function usePatches(): boolean {
  const { files, storage } = ports()
  if (!files) return false
  const paths = readPaths(storage.getItem(SEARCH_PATHS_KEY))
  const [folder] = paths
  if (folder === undefined) return false
  const used = files.getSearchPaths()
  const isWanted = isWhole(files, folder)
  const wasReloaded = storage.getItem(RELOADING_KEY) !== null
  if (wasReloaded) storage.removeItem(RELOADING_KEY)
  if (used.includes(folder) === isWanted) return false
  files.setSearchPaths(isWanted ? paths : used.filter((path) => !path.startsWith(folder)))
  // Reloads only once, because an app that forgets its list with each page would reload for ever.
  return !wasReloaded && storage.setItem(RELOADING_KEY, '1')
}

function isWhole(files: FilePort, folder: string): boolean {
  const base = files.exists(folder + MANIFEST_FILE) ? files.readText(folder + BASE_FILE) : null
  return base !== null && base === versionOf(files.readText(BUILT_IN_MANIFEST))
}

function versionOf(manifest: string | null): unknown {
  try {
    return JSON.parse(manifest ?? '{}').version
  } catch {
    return undefined
  }
}

function readPaths(text: string | null): string[] {
  try {
    const paths: unknown = JSON.parse(text || '[]')
    return Array.isArray(paths) ? paths.filter((path) => typeof path === 'string') : []
  } catch {
    return []
  }
}

export interface DownloadTask {
  savedPath: string
}

/** The internal error code of a download that the phone couldn't store. */
export const NOT_WRITTEN = 1

export const downloader = {
  /** Downloads into a file of the phone. `code` is the HTTP status, or 0 without an answer; `arrived` gets the number of bytes received so far. */
  download(
    url: string,
    path: string,
    ok: (task: DownloadTask) => void,
    fail: (task: DownloadTask, code: number, internalCode: number, text: string) => void,
    arrived?: (bytes: number) => void,
  ): void {
    const task = { savedPath: path }
    web.request({ url, binary: true, arrived }, ({ ok: isGood, status, failure, bytes }) => {
      if (!isGood) fail(task, status, 0, failure || `status ${status}`)
      else if (!phoneFiles().writeBytes(path, bytes)) fail(task, status, NOT_WRITTEN, 'the file cannot be written')
      else ok(task)
    })
  },
}
