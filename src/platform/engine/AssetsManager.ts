import { guard } from '#platform/engine/current'
import type { DownloadTask } from '#platform/engine/files'
import { BASE_FILE, downloader, MANIFEST_FILE, NOT_WRITTEN, phoneFiles } from '#platform/engine/files'
import type { Manifest, ManifestAsset } from '#platform/engine/manifest'
import { readManifest, staysInside } from '#platform/engine/manifest'
import { timers } from '#platform/engine/time'
import { openZip } from '#platform/net/zip'
import { md5Bytes } from '#platform/util/md5'

export type { ManifestAsset } from '#platform/engine/manifest'

export enum PatchEvent {
  ERROR_NO_LOCAL_MANIFEST,
  ERROR_DOWNLOAD_MANIFEST,
  ERROR_PARSE_MANIFEST,
  NEW_VERSION_FOUND,
  ALREADY_UP_TO_DATE,
  UPDATE_PROGRESSION,
  ASSET_UPDATED,
  ERROR_UPDATING,
  UPDATE_FINISHED,
  UPDATE_FAILED,
  ERROR_DECOMPRESS,
}

export interface PatchEventRecord {
  code: PatchEvent
  message: string
  assetId: string
}

const DOWNLOADS_AT_ONCE = 6

/**
 * Updates the files of a phone build to a new manifest. They are downloaded into a folder beside the storage folder, and
 * moved into that when all of them match the manifest. An interrupted update goes on with the files that are still
 * missing.
 */
export class AssetsManager {
  private readonly files = phoneFiles()
  private readonly storage: string
  private readonly temp: string
  private base = ''
  private local: Manifest | null = null
  private remote: Manifest | null = null
  /** Paths of the files that differ between the two manifests. */
  private changed: string[] = []
  /** Paths for this pass; those that fail can be tried again by `retryFailed`. */
  private toDownload: string[] = []
  private failed: string[] = []
  private readonly unpacked = new Set<string>()
  /** Set when an archive can't be unpacked, which ends the update. */
  private archiveError = ''
  private downloaded = 0
  /** Bytes received so far, by path, for the files being downloaded. */
  private readonly received = new Map<string, number>()
  /** The most bytes ever received of a file, over all tries. */
  private readonly mostReceived = new Map<string, number>()
  /** Files whose last try with any bytes brought some that no earlier one had. */
  private readonly gotFurther = new Set<string>()
  /** Paths whose download couldn't be stored because the phone was full. */
  private readonly notWritten = new Set<string>()
  private eventListener: ((event: PatchEventRecord) => void) | null = null

  constructor(
    manifestUrl: string,
    storagePath: string,
    /** Gives a number below 0 if the remote version is newer. */
    private readonly compare: (local: string, remote: string) => number,
  ) {
    this.storage = storagePath.replace(/\/+$/, '')
    this.temp = `${this.storage}_temp`
    if (manifestUrl) this.loadLocalManifest(manifestUrl)
  }

  onEvent(fn: ((event: PatchEventRecord) => void) | null): void {
    this.eventListener = fn
  }

  // --- manifests

  /** What is installed: the app's own files, or those of the last patch of this app. */
  get localManifest(): { loaded: boolean; version: string; packageUrl: string; searchPaths: string[] } | null {
    return this.local && { loaded: true, version: this.local.version, packageUrl: this.local.packageUrl, searchPaths: this.local.searchPaths }
  }

  loadLocalManifest(url: string): void {
    const builtIn = this.read(url, null)
    this.local = builtIn
    if (!builtIn) return
    this.base = builtIn.version
    const patched = this.read(`${this.storage}/${MANIFEST_FILE}`, this.storage)
    if (patched && this.files.readText(`${this.storage}/${BASE_FILE}`) === this.base) this.local = patched
    else this.files.remove(this.storage)
  }

  /** The result of the comparison comes as an event. */
  loadRemoteManifest(text: string, storagePath: string): void {
    let answer = PatchEvent.ERROR_NO_LOCAL_MANIFEST
    let message = ''
    if (this.local) {
      try {
        this.remote = readManifest(text, storagePath)
        answer = this.compare(this.local.version, this.remote.version) < 0 ? PatchEvent.NEW_VERSION_FOUND : PatchEvent.ALREADY_UP_TO_DATE
      } catch (error) {
        answer = PatchEvent.ERROR_PARSE_MANIFEST
        message = reasonOf(error)
      }
    }
    timers.once(() => this.emit(answer, message))
  }

  private read(url: string, folder: string | null): Manifest | null {
    const text = this.files.readText(url)
    if (text === null) return null
    try {
      return readManifest(text, folder)
    } catch (error) {
      console.error(url, error)
      return null
    }
  }

  // --- files

  get filesToDownload(): number {
    return this.toDownload.length
  }

  /** For all files of this pass. */
  get totalBytes(): number {
    return this.toDownload.reduce((sum, path) => sum + this.asset(path).size, 0)
  }

  get downloadedBytes(): number {
    return [...this.received.values()].reduce((sum, bytes) => sum + bytes, this.downloaded)
  }

  prepareUpdate(): void {
    const installed = this.local?.assets
    this.changed = [...(this.remote?.assets ?? [])].flatMap(([path, { md5 }]) => (installed?.get(path)?.md5 === md5 ? [] : [path]))
    this.startPass(this.changed)
  }

  update(): void {
    // Sent even if no file ever arrives, because the game measures its time limit from the first progress event.
    timers.once(() => this.emit(PatchEvent.UPDATE_PROGRESSION))
    this.run()
  }

  /** Downloads only what failed in the last pass. */
  retryFailed(): void {
    this.startPass(this.failed)
    this.run()
  }

  private startPass(paths: string[]): void {
    this.toDownload = paths
    this.failed = []
    this.downloaded = 0
  }

  private async run(): Promise<void> {
    const queue = [...this.toDownload]
    const lane = async () => {
      for (let path = queue.shift(); path !== undefined && !this.archiveError; path = queue.shift()) await this.fetchAsset(path)
    }
    await Promise.all(Array.from({ length: DOWNLOADS_AT_ONCE }, lane))
    if (this.archiveError) this.emit(PatchEvent.ERROR_DECOMPRESS, this.archiveError)
    else if (this.failed.length > 0 || !this.install()) this.emit(PatchEvent.UPDATE_FAILED)
    else {
      this.emit(PatchEvent.UPDATE_FINISHED)
      this.files.remove(this.temp)
    }
  }

  private async fetchAsset(path: string): Promise<void> {
    try {
      if (!staysInside(path)) throw new Error('the path leads out of its folder')
      // The installed file is already right. A copy left by an earlier, interrupted update must not replace it.
      if (this.isRight(this.storage, path)) this.files.remove(`${this.temp}/${path}`)
      else if (!this.isRight(this.temp, path)) await this.download(path)
    } catch (error) {
      this.failed.push(path)
      this.received.delete(path)
      this.emit(PatchEvent.ERROR_UPDATING, reasonOf(error), path)
      return
    }
    this.received.delete(path)
    if (this.asset(path).compressed && !(await this.unpack(path))) return
    this.downloaded += this.asset(path).size
    this.emit(PatchEvent.ASSET_UPDATED, '', path)
    this.emit(PatchEvent.UPDATE_PROGRESSION, '', path)
  }

  private async download(path: string): Promise<void> {
    const host = (this.remote as Manifest).packageUrl.replace(/\/*$/, '/')
    const url = host + path.split('/').map(encodeURIComponent).join('/')
    const file = `${this.temp}/${path}`
    // Checks for room first, or a full phone would download the same file again every few seconds.
    if (this.notWritten.has(path) && !this.files.writeBytes(file, new Uint8Array(this.asset(path).size))) throw new Error('the phone is full')
    this.notWritten.delete(path)
    await new Promise<void>((done, failed) => {
      const fail = (_task: DownloadTask, _code: number, internalCode: number, text: string) => {
        if (internalCode === NOT_WRITTEN) this.notWritten.add(path)
        failed(new Error(text))
      }
      let counted: number | undefined
      const arrived = (bytes: number) => {
        this.received.set(path, bytes)
        // Bytes that come again count only if the last try got further than those before, or a file that always breaks off would look like progress.
        // Tries without a single byte don't matter: there are several while the line is down.
        counted ??= this.gotFurther.delete(path) ? 0 : (this.mostReceived.get(path) ?? 0)
        if (bytes > (this.mostReceived.get(path) ?? 0)) {
          this.mostReceived.set(path, bytes)
          this.gotFurther.add(path)
        }
        if (bytes <= counted) return
        counted = bytes
        this.emit(PatchEvent.UPDATE_PROGRESSION, '', path)
      }
      downloader.download(url, file, () => done(), fail, arrived)
    })
    if (this.isRight(this.temp, path)) return
    this.files.remove(file)
    throw new Error('the file is not the one that the manifest describes')
  }

  /** The archive matches the manifest here, so if it can't be opened it was published broken, and trying again is useless. */
  private async unpack(path: string): Promise<boolean> {
    const folder = path.slice(0, path.lastIndexOf('/') + 1)
    try {
      for (const { name, isFolder, read } of await openZip(this.files.readBytes(`${this.temp}/${path}`) as Uint8Array)) {
        if (isFolder) continue
        if (!staysInside(name)) throw new Error(`"${name}" leads out of its folder`)
        if (!this.files.writeBytes(`${this.temp}/${folder}${name}`, await read())) throw new Error(`"${name}" cannot be written`)
        this.unpacked.add(folder + name)
      }
      return true
    } catch (error) {
      this.archiveError = `${path}: ${reasonOf(error)}`
      return false
    }
  }

  /** Deletes the old manifest first and writes the new one last, because a folder without a manifest counts as incomplete. */
  private install(): boolean {
    const { files, storage, temp } = this
    const remote = this.remote as Manifest
    files.remove(`${storage}/${MANIFEST_FILE}`)
    const whole = this.changed.filter((path) => !this.asset(path).compressed)
    const isMoved = (path: string) => !files.exists(`${temp}/${path}`) || files.rename(`${temp}/${path}`, `${storage}/${path}`)
    const isInstalled =
      [...whole, ...this.unpacked].every(isMoved) &&
      files.writeText(`${storage}/${BASE_FILE}`, this.base) &&
      files.writeText(`${storage}/${MANIFEST_FILE}`, remote.text)
    if (!isInstalled) {
      // All files have been downloaded, so the next pass only has to move them.
      this.failed = this.changed
      this.emit(PatchEvent.ERROR_UPDATING, 'the files cannot be written')
      return false
    }
    for (const path of this.local?.assets.keys() ?? []) if (!remote.assets.has(path)) files.remove(`${storage}/${path}`)
    this.local = remote
    return true
  }

  private asset(path: string): ManifestAsset {
    return (this.remote as Manifest).assets.get(path) as ManifestAsset
  }

  private isRight(folder: string, path: string): boolean {
    const { size, md5 } = this.asset(path)
    const bytes = this.files.readBytes(`${folder}/${path}`)
    return bytes?.length === size && md5Bytes(bytes) === md5.toLowerCase()
  }

  private emit(code: PatchEvent, message = '', assetId = ''): void {
    if (this.eventListener) guard(this.eventListener, null, { code, message, assetId })
  }
}

function reasonOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error)
}
