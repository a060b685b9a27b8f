import { ports } from '#platform/engine/current'
import { web } from '#platform/net/web'
import type { FilePort } from '#platform/ports'

/** The list of folders with patches, as it stands in the storage. */
export const SEARCH_PATHS_KEY = 'HotUpdateSearchPaths'
/** Written last into a folder with patches: without it the folder is not complete. */
export const MANIFEST_FILE = 'project.manifest'

/** The files of the phone; asking for them elsewhere is a mistake of the caller. */
export function phoneFiles(): FilePort {
  const { files } = ports()
  if (!files) throw new Error('only phones have files of their own')
  return files
}

/** Before the first scene of a phone build, so that it runs on what the last patch has brought. */
export function usePatches(): void {
  const { files, storage } = ports()
  if (!files) return
  const paths = readPaths(storage.getItem(SEARCH_PATHS_KEY))
  if (paths.length > 0 && files.exists(paths[0] + MANIFEST_FILE)) files.setSearchPaths(paths)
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

export const downloader = {
  /** Into a file of the phone. `code` is the status of the answer, 0 without one. */
  download(
    url: string,
    path: string,
    ok: (task: DownloadTask) => void,
    fail: (task: DownloadTask, code: number, internalCode: number, text: string) => void,
  ): void {
    const task = { savedPath: path }
    web.request({ url, binary: true }, ({ ok: isGood, status, failure, bytes }) => {
      if (!isGood) fail(task, status, 0, failure || `status ${status}`)
      else if (!phoneFiles().writeBytes(path, bytes)) fail(task, status, 0, 'the file cannot be written')
      else ok(task)
    })
  },
}
