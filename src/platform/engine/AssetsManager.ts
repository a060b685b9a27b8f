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

/** Downloads at the same time. */
const LANES = 6

/**
 * Brings the files of a phone build from one manifest to the next. They are gathered beside the storage folder and
 * moved into it when all of them are as the manifest says; whatever was cut off is taken up again.
 */
export class AssetsManager {
  private readonly _files = phoneFiles()
  private readonly _storage: string
  private readonly _temp: string
  private _base = ''
  private _local: Manifest | null = null
  private _remote: Manifest | null = null
  /** Files that differ between the two. */
  private _changed: string[] = []
  /** Files of the present pass; those that fail are left for the next one. */
  private _pass: string[] = []
  private _failed: string[] = []
  private readonly _unpacked = new Set<string>()
  /** Why an archive cannot be used. */
  private _broken = ''
  private _downloaded = 0
  /** Bytes that have come of the files that are on their way. */
  private readonly _arrived = new Map<string, number>()
  /** The most bytes that have ever come of a file. */
  private readonly _furthest = new Map<string, number>()
  /** Files that were fetched in vain, because the phone was full. */
  private readonly _unwritten = new Set<string>()
  private _onEvent: ((event: PatchEventRecord) => void) | null = null
  private _onVerify: ((path: string, asset: ManifestAsset) => boolean) | null = null

  constructor(
    manifestUrl: string,
    storagePath: string,
    /** Gives a number below 0 if the remote version is newer. */
    private readonly _compare: (local: string, remote: string) => number,
  ) {
    this._storage = storagePath.replace(/\/+$/, '')
    this._temp = `${this._storage}_temp`
    if (manifestUrl) this.loadLocalManifest(manifestUrl)
  }

  onEvent(fn: ((event: PatchEventRecord) => void) | null): void {
    this._onEvent = fn
  }

  /** Asked on top of size and digest, which every file is checked against. */
  onVerify(fn: ((path: string, asset: ManifestAsset) => boolean) | null): void {
    this._onVerify = fn
  }

  // --- manifests

  /** What is installed: the app's own files, or those of the last patch of this app. */
  get localManifest(): { loaded: boolean; version: string; packageUrl: string; searchPaths: string[] } | null {
    return this._local && { loaded: true, version: this._local.version, packageUrl: this._local.packageUrl, searchPaths: this._local.searchPaths }
  }

  loadLocalManifest(url: string): void {
    const builtIn = this._read(url, null)
    this._local = builtIn
    if (!builtIn) return
    this._base = builtIn.version
    const patched = this._read(`${this._storage}/${MANIFEST_FILE}`, this._storage)
    if (patched && this._files.readText(`${this._storage}/${BASE_FILE}`) === this._base) this._local = patched
    else this._files.remove(this._storage)
  }

  /** Compares, and answers by event. */
  loadRemoteManifest(text: string, storagePath: string): void {
    let answer = PatchEvent.ERROR_NO_LOCAL_MANIFEST
    let message = ''
    if (this._local) {
      try {
        this._remote = readManifest(text, storagePath)
        answer = this._compare(this._local.version, this._remote.version) < 0 ? PatchEvent.NEW_VERSION_FOUND : PatchEvent.ALREADY_UP_TO_DATE
      } catch (error) {
        answer = PatchEvent.ERROR_PARSE_MANIFEST
        message = reasonOf(error)
      }
    }
    timers.once(() => this._emit(answer, message))
  }

  private _read(url: string, folder: string | null): Manifest | null {
    const text = this._files.readText(url)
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
    return this._pass.length
  }

  /** Bytes of the present pass. */
  get totalBytes(): number {
    return this._pass.reduce((sum, path) => sum + this._asset(path).size, 0)
  }

  get downloadedBytes(): number {
    return [...this._arrived.values()].reduce((sum, bytes) => sum + bytes, this._downloaded)
  }

  prepareUpdate(): void {
    const installed = this._local?.assets
    this._changed = [...(this._remote?.assets ?? [])].flatMap(([path, { md5 }]) => (installed?.get(path)?.md5 === md5 ? [] : [path]))
    this._begin(this._changed)
  }

  update(): void {
    // A sign of life even when the first file never comes: whoever watches the progress begins now.
    timers.once(() => this._emit(PatchEvent.UPDATE_PROGRESSION))
    this._run()
  }

  /** Loads again only what failed in the last pass. */
  retryFailed(): void {
    this._begin(this._failed)
    this._run()
  }

  private _begin(paths: string[]): void {
    this._pass = paths
    this._failed = []
    this._downloaded = 0
  }

  private async _run(): Promise<void> {
    const queue = [...this._pass]
    const lane = async () => {
      for (let path = queue.shift(); path !== undefined && !this._broken; path = queue.shift()) await this._bring(path)
    }
    await Promise.all(Array.from({ length: LANES }, lane))
    if (this._broken) this._emit(PatchEvent.ERROR_DECOMPRESS, this._broken)
    else if (this._failed.length > 0 || !this._install()) this._emit(PatchEvent.UPDATE_FAILED)
    else {
      this._emit(PatchEvent.UPDATE_FINISHED)
      this._files.remove(this._temp)
    }
  }

  private async _bring(path: string): Promise<void> {
    try {
      if (!staysInside(path)) throw new Error('the path leads out of its folder')
      // The installed file is right already: a copy that an earlier patch has left behind must not replace it.
      if (this._isRight(this._storage, path)) this._files.remove(`${this._temp}/${path}`)
      else if (!this._isRight(this._temp, path)) await this._download(path)
    } catch (error) {
      this._failed.push(path)
      this._arrived.delete(path)
      this._emit(PatchEvent.ERROR_UPDATING, reasonOf(error), path)
      return
    }
    this._arrived.delete(path)
    if (this._asset(path).compressed && !(await this._unpack(path))) return
    this._downloaded += this._asset(path).size
    this._emit(PatchEvent.ASSET_UPDATED, '', path)
    this._emit(PatchEvent.UPDATE_PROGRESSION, '', path)
  }

  private async _download(path: string): Promise<void> {
    const host = (this._remote as Manifest).packageUrl.replace(/\/*$/, '/')
    const url = host + path.split('/').map(encodeURIComponent).join('/')
    const file = `${this._temp}/${path}`
    // Tried before, so that a full phone doesn't spend the player's data on the same file every few seconds.
    if (this._unwritten.has(path) && !this._files.writeBytes(file, new Uint8Array(this._asset(path).size))) throw new Error('the phone is full')
    this._unwritten.delete(path)
    await new Promise<void>((done, failed) => {
      const fail = (_task: DownloadTask, _code: number, internalCode: number, text: string) => {
        if (internalCode === NOT_WRITTEN) this._unwritten.add(path)
        failed(new Error(text))
      }
      const arrived = (bytes: number) => {
        this._arrived.set(path, bytes)
        // A file that is fetched again because it was wrong is no progress.
        if (bytes <= (this._furthest.get(path) ?? 0)) return
        this._furthest.set(path, bytes)
        this._emit(PatchEvent.UPDATE_PROGRESSION, '', path)
      }
      downloader.download(url, file, () => done(), fail, arrived)
    })
    if (this._isRight(this._temp, path) && (this._onVerify?.(file, this._asset(path)) ?? true)) return
    this._files.remove(file)
    throw new Error('the file is not the one that the manifest describes')
  }

  /** The archive is as the manifest says, so one that cannot be opened was published like that: no other try helps. */
  private async _unpack(path: string): Promise<boolean> {
    const folder = path.slice(0, path.lastIndexOf('/') + 1)
    try {
      for (const { name, isFolder, read } of await openZip(this._files.readBytes(`${this._temp}/${path}`) as Uint8Array)) {
        if (isFolder) continue
        if (!staysInside(name)) throw new Error(`"${name}" leads out of its folder`)
        if (!this._files.writeBytes(`${this._temp}/${folder}${name}`, await read())) throw new Error(`"${name}" cannot be written`)
        this._unpacked.add(folder + name)
      }
      return true
    } catch (error) {
      this._broken = `${path}: ${reasonOf(error)}`
      return false
    }
  }

  /** The manifest goes first and comes last: while it is missing nobody takes the folder for complete. */
  private _install(): boolean {
    const { _files: files, _storage: storage, _temp: temp } = this
    const remote = this._remote as Manifest
    files.remove(`${storage}/${MANIFEST_FILE}`)
    const whole = this._changed.filter((path) => !this._asset(path).compressed)
    const isMoved = (path: string) => !files.exists(`${temp}/${path}`) || files.rename(`${temp}/${path}`, `${storage}/${path}`)
    const isInstalled =
      [...whole, ...this._unpacked].every(isMoved) &&
      files.writeText(`${storage}/${BASE_FILE}`, this._base) &&
      files.writeText(`${storage}/${MANIFEST_FILE}`, remote.text)
    if (!isInstalled) {
      // All files are downloaded: the next pass only has to move them.
      this._failed = this._changed
      this._emit(PatchEvent.ERROR_UPDATING, 'the files cannot be written')
      return false
    }
    for (const path of this._local?.assets.keys() ?? []) if (!remote.assets.has(path)) files.remove(`${storage}/${path}`)
    this._local = remote
    return true
  }

  private _asset(path: string): ManifestAsset {
    return (this._remote as Manifest).assets.get(path) as ManifestAsset
  }

  private _isRight(folder: string, path: string): boolean {
    const { size, md5 } = this._asset(path)
    const bytes = this._files.readBytes(`${folder}/${path}`)
    return bytes?.length === size && md5Bytes(bytes) === md5.toLowerCase()
  }

  private _emit(code: PatchEvent, message = '', assetId = ''): void {
    if (this._onEvent) guard(this._onEvent, null, { code, message, assetId })
  }
}

function reasonOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error)
}
