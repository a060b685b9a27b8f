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
  private readonly files = phoneFiles()
  private readonly storage: string
  private readonly temp: string
  private base = ''
  private local: Manifest | null = null
  private remote: Manifest | null = null
  /** Files that differ between the two. */
  private changed: string[] = []
  /** Files of the present pass; those that fail are left for the next one. */
  private pass: string[] = []
  private failed: string[] = []
  private readonly unpacked = new Set<string>()
  /** Why an archive cannot be used. */
  private broken = ''
  private downloaded = 0
  /** Bytes that have come of the files that are on their way. */
  private readonly arrived = new Map<string, number>()
  /** The most bytes that have ever come of a file. */
  private readonly furthest = new Map<string, number>()
  /** Files that were fetched in vain, because the phone was full. */
  private readonly unwritten = new Set<string>()
  private eventListener: ((event: PatchEventRecord) => void) | null = null
  private verifier: ((path: string, asset: ManifestAsset) => boolean) | null = null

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

  /** Asked on top of size and digest, which every file is checked against. */
  onVerify(fn: ((path: string, asset: ManifestAsset) => boolean) | null): void {
    this.verifier = fn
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

  /** Compares, and answers by event. */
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
    return this.pass.length
  }

  /** Bytes of the present pass. */
  get totalBytes(): number {
    return this.pass.reduce((sum, path) => sum + this.asset(path).size, 0)
  }

  get downloadedBytes(): number {
    return [...this.arrived.values()].reduce((sum, bytes) => sum + bytes, this.downloaded)
  }

  prepareUpdate(): void {
    const installed = this.local?.assets
    this.changed = [...(this.remote?.assets ?? [])].flatMap(([path, { md5 }]) => (installed?.get(path)?.md5 === md5 ? [] : [path]))
    this.begin(this.changed)
  }

  update(): void {
    // A sign of life even when the first file never comes: whoever watches the progress begins now.
    timers.once(() => this.emit(PatchEvent.UPDATE_PROGRESSION))
    this.run()
  }

  /** Loads again only what failed in the last pass. */
  retryFailed(): void {
    this.begin(this.failed)
    this.run()
  }

  private begin(paths: string[]): void {
    this.pass = paths
    this.failed = []
    this.downloaded = 0
  }

  private async run(): Promise<void> {
    const queue = [...this.pass]
    const lane = async () => {
      for (let path = queue.shift(); path !== undefined && !this.broken; path = queue.shift()) await this.bring(path)
    }
    await Promise.all(Array.from({ length: LANES }, lane))
    if (this.broken) this.emit(PatchEvent.ERROR_DECOMPRESS, this.broken)
    else if (this.failed.length > 0 || !this.install()) this.emit(PatchEvent.UPDATE_FAILED)
    else {
      this.emit(PatchEvent.UPDATE_FINISHED)
      this.files.remove(this.temp)
    }
  }

  private async bring(path: string): Promise<void> {
    try {
      if (!staysInside(path)) throw new Error('the path leads out of its folder')
      // The installed file is right already: a copy that an earlier patch has left behind must not replace it.
      if (this.isRight(this.storage, path)) this.files.remove(`${this.temp}/${path}`)
      else if (!this.isRight(this.temp, path)) await this.download(path)
    } catch (error) {
      this.failed.push(path)
      this.arrived.delete(path)
      this.emit(PatchEvent.ERROR_UPDATING, reasonOf(error), path)
      return
    }
    this.arrived.delete(path)
    if (this.asset(path).compressed && !(await this.unpack(path))) return
    this.downloaded += this.asset(path).size
    this.emit(PatchEvent.ASSET_UPDATED, '', path)
    this.emit(PatchEvent.UPDATE_PROGRESSION, '', path)
  }

  private async download(path: string): Promise<void> {
    const host = (this.remote as Manifest).packageUrl.replace(/\/*$/, '/')
    const url = host + path.split('/').map(encodeURIComponent).join('/')
    const file = `${this.temp}/${path}`
    // Tried before, so that a full phone doesn't spend the player's data on the same file every few seconds.
    if (this.unwritten.has(path) && !this.files.writeBytes(file, new Uint8Array(this.asset(path).size))) throw new Error('the phone is full')
    this.unwritten.delete(path)
    await new Promise<void>((done, failed) => {
      const fail = (_task: DownloadTask, _code: number, internalCode: number, text: string) => {
        if (internalCode === NOT_WRITTEN) this.unwritten.add(path)
        failed(new Error(text))
      }
      const arrived = (bytes: number) => {
        this.arrived.set(path, bytes)
        // A file that is fetched again because it was wrong is no progress.
        if (bytes <= (this.furthest.get(path) ?? 0)) return
        this.furthest.set(path, bytes)
        this.emit(PatchEvent.UPDATE_PROGRESSION, '', path)
      }
      downloader.download(url, file, () => done(), fail, arrived)
    })
    if (this.isRight(this.temp, path) && (this.verifier?.(file, this.asset(path)) ?? true)) return
    this.files.remove(file)
    throw new Error('the file is not the one that the manifest describes')
  }

  /** The archive is as the manifest says, so one that cannot be opened was published like that: no other try helps. */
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
      this.broken = `${path}: ${reasonOf(error)}`
      return false
    }
  }

  /** The manifest goes first and comes last: while it is missing nobody takes the folder for complete. */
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
      // All files are downloaded: the next pass only has to move them.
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
