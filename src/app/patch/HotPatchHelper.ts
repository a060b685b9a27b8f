import { JUST_PATCHED_MS, setPatchTime, timeSincePatch } from '#app/patch/patchTime'
import { PATCH_HOST_KEY } from '#common/testEntrance'
import { app } from '#platform/engine/App'
import type { PatchEventRecord } from '#platform/engine/AssetsManager'
import { AssetsManager, PatchEvent } from '#platform/engine/AssetsManager'
import type { DownloadTask } from '#platform/engine/files'
import { downloader, phoneFiles, SEARCH_PATHS_KEY } from '#platform/engine/files'
import { storage } from '#platform/engine/storage'
import type { TimerId } from '#platform/engine/time'
import { timers, wallNow } from '#platform/engine/time'

const TAG = 'HotPatchHelper'
const MANIFEST_FILE_NAME = 'project.manifest'
const VERSION_FILENAME = 'version.manifest'
const TEMP_MANIFEST_FILENAME = 'project.manifest.temp'
const TEMP_PACKAGE_SUFFIX = '_temp'

/** Time without progress after which the download counts as stalled. */
const STALL_TIMEOUT_MS = 15_000
/** Time without a single byte after which a manifest counts as unobtainable. */
const MANIFEST_TIMEOUT_MS = 15_000

const UP_TO_DATE = 'Already up to date with the latest remote version.'

const KB = 1024
const MB = KB * KB

export enum ErrorCode {
  ERROR_READ_LOCAL_MANIFEST,
  ERROR_NO_LOCAL_MANIFEST,
  ERROR_DOWNLOAD_MANIFEST,
  ERROR_PARSE_MANIFEST,
  ERROR_DECOMPRESS,
}

type Errors = Partial<Record<PatchEvent, { code: ErrorCode; describe: (message: string) => string }>>

const withDetail = (text: string) => (message: string) => (message ? `${text}\n${message}` : text)

const BROKEN_APP = { code: ErrorCode.ERROR_NO_LOCAL_MANIFEST, describe: withDetail('本地版本文件读取异常，请重新安装本游戏。') }

const CHECK_ERRORS: Errors = {
  [PatchEvent.ERROR_NO_LOCAL_MANIFEST]: BROKEN_APP,
  [PatchEvent.ERROR_DOWNLOAD_MANIFEST]: { code: ErrorCode.ERROR_DOWNLOAD_MANIFEST, describe: withDetail('下载版本文件失败。') },
  [PatchEvent.ERROR_PARSE_MANIFEST]: { code: ErrorCode.ERROR_PARSE_MANIFEST, describe: withDetail('解析版本文件失败。') },
}

const UPDATE_ERRORS: Errors = {
  [PatchEvent.ERROR_NO_LOCAL_MANIFEST]: BROKEN_APP,
  [PatchEvent.ERROR_DOWNLOAD_MANIFEST]: {
    code: ErrorCode.ERROR_DOWNLOAD_MANIFEST,
    describe: withDetail('下载版本文件失败，点击“再试一次”按钮尝试再次更新。'),
  },
  [PatchEvent.ERROR_PARSE_MANIFEST]: { code: ErrorCode.ERROR_PARSE_MANIFEST, describe: withDetail('解析版本文件失败，点击“再试一次”按钮尝试再次更新。') },
  [PatchEvent.ERROR_DECOMPRESS]: { code: ErrorCode.ERROR_DECOMPRESS, describe: (message) => `文件解压失败，${message}` },
}

/** Downloads patches for a phone build before the game starts. It has no view of its own and reports through callbacks. */
export class HotPatchHelper {
  /** The check begins. */
  checkingCallback: ((text: string) => void) | null = null
  /** After an error, the helper stops. */
  errCallback: ((text: string, code: ErrorCode) => void) | null = null
  /** There is a newer version. `goOn` must be called to continue. */
  beforeUpdatePrepareCallback: ((goOn: () => void) => void) | null = null
  /** The size of the download is known. `startUpdate` must be called to start it. */
  updatePrepareCallback: (() => void) | null = null
  progressCallback: ((fraction: number) => void) | null = null
  /** `retryUpdate` tries them again. */
  filesFailedCallback: ((items: string[]) => void) | null = null
  startGameCallback: ((version: string) => void) | null = null
  logCallback: ((text: string) => void) | null = null
  /** Replaces the usual restart after a patch. */
  restartHandler: (() => void) | null = null
  updateDeactiveCallback: (() => void) | null = null
  updateReactiveCallback: (() => void) | null = null

  am!: AssetsManager
  /** A tester has chosen another host than this build's. */
  isSpecifiedHost = false
  /** Ends with "/". */
  targetHost = ''
  totalBytes = 0

  private readonly files = phoneFiles()
  private readonly storagePath: string
  private readonly tempStoragePath: string
  private downloadedBytesBeforeRetry = 0
  private failedItems: string[] = []
  private updateDeactived = false
  private deactiveCheckTimer = 0

  constructor(
    /** The manifest in the app's package. */
    private readonly localManifestPathRef: { nativeUrl: string },
    storageDir: string,
    private readonly defaultHost: string,
  ) {
    this.storagePath = this.files.writablePath + storageDir
    this.tempStoragePath = `${this.storagePath}${TEMP_PACKAGE_SUFFIX}/`
    this.log(`local mainfest url:${localManifestPathRef.nativeUrl}`)
    this.log(`storageDir:${storageDir}`)
  }

  static getDownloadSizeStr(bytes: number, useKB = false): string {
    if (bytes < KB) return `${Math.round(bytes)}B`
    if (useKB && bytes < MB) return `${Math.round(bytes / KB)}KB`
    return `${Math.max(0.01, bytes / MB).toFixed(2)}M`
  }

  static getNameOfCode(code: PatchEvent): string {
    return PatchEvent[code] ?? 'unknow code'
  }

  // --- check for a newer version

  startCheck(): void {
    this.am = new AssetsManager('', this.storagePath, this.versionCompareHandle)
    if (!this.loadLocalManifest()) return
    if (this.isSearchPathMissing() && this.saveSearchPaths()) {
      this.restart()
      return
    }
    const sincePatch = timeSincePatch()
    setPatchTime(0)
    if (sincePatch < JUST_PATCHED_MS) {
      this.log(`${sincePatch / 1000}S前完成热更，当前不进行热更检查`)
      this.startGameDirectly()
      return
    }
    this.checkingCallback?.('开始检查版本')
    this.am.onEvent((event) => this.checkCallback(event))
    this.checkVersion()
  }

  /** Reads the app's own manifest and decides which host to use. false: the manifest can't be read. */
  private loadLocalManifest(): boolean {
    const { nativeUrl } = this.localManifestPathRef
    this.am.loadLocalManifest(nativeUrl)
    const manifest = this.am.localManifest
    if (!manifest?.loaded) {
      this.errCallback?.(`本地版本信息读取失败(${nativeUrl})，\n如果无法正常进行游戏请尝试重新安装本游戏`, ErrorCode.ERROR_READ_LOCAL_MANIFEST)
      return false
    }
    const picked = storage.getItem(PATCH_HOST_KEY)?.trim()
    this.isSpecifiedHost = !!picked && completeHost(picked) !== completeHost(manifest.packageUrl)
    this.targetHost = hostOfSystem(picked || this.defaultHost)
    return true
  }

  /** Reads the short version file first, so that most starts don't need the long manifest. */
  private checkVersion(): void {
    const path = this.tempStoragePath + VERSION_FILENAME
    const decide = (text: string) => {
      this.log(text)
      this.loadRemoteManifestManual()
    }
    this.downloadManifest(
      VERSION_FILENAME,
      path,
      () => {
        const version = this.readVersion(path)
        if (version === null) decide('没有有效的版本信息，则通过remoteManifest再次确认更新')
        else if (this.versionCompareHandle(this.am.localManifest?.version ?? '', version) < 0) decide('远程版本较大，通过remoteManifest再次确认更新')
        else {
          this.log('简要版本文件版本与本地版本一致，直接进入游戏')
          this.startGameDirectly()
        }
      },
      () => decide('下载简略版本信息失败，将通过remoteManifest再次确认更新'),
    )
  }

  private readVersion(path: string): string | null {
    try {
      const { version } = JSON.parse(this.files.readText(path) ?? '')
      return typeof version === 'string' ? version : null
    } catch (error) {
      this.log(`parse version failed:${error}`)
      return null
    }
  }

  /** The result comes as an event to `checkCallback`. */
  private loadRemoteManifestManual(): void {
    const path = this.tempStoragePath + TEMP_MANIFEST_FILENAME
    this.log(`手动加载远程版本文件 url:${this.targetHost}${MANIFEST_FILE_NAME}, _tempManifestPath:${path}`)
    this.downloadManifest(
      MANIFEST_FILE_NAME,
      path,
      () => {
        try {
          this.am.loadRemoteManifest(this.modifyManifest(this.files.readText(path) ?? '', this.targetHost), this.storagePath)
        } catch (error) {
          this.checkCallback({ code: PatchEvent.ERROR_PARSE_MANIFEST, message: String(error), assetId: '' })
        }
      },
      () => this.errCallback?.('下载远程版本文件失败, 请检查手机网络后重试', ErrorCode.ERROR_DOWNLOAD_MANIFEST),
    )
  }

  /** Replaces the manifest's host with the one that is in use. */
  modifyManifest(text: string, host: string, stamp = String(wallNow())): string {
    const packageUrl = completeHost(host)
    return JSON.stringify({
      ...JSON.parse(text),
      packageUrl,
      remoteManifestUrl: `${packageUrl}${MANIFEST_FILE_NAME}?v=${stamp}`,
      remoteVersionUrl: `${packageUrl}${VERSION_FILENAME}?v=${stamp}`,
    })
  }

  /** Below 0: `b` is newer. Versions are compared part by part, and more parts count as newer. With a host chosen by a tester, `b` is always newer. */
  readonly versionCompareHandle = (a: string, b: string): number => {
    this.log(`JS Custom Version Compare: version A is ${a}, version B is ${b}`)
    if (this.isSpecifiedHost) {
      this.log('切换了热更服务器，强行进行热更检查')
      return -1
    }
    const [partsA, partsB] = [a, b].map((version) => version.split('.').map((part) => Number.parseInt(part, 10) || 0))
    for (const [i, part] of partsA.entries()) {
      const difference = part - (partsB[i] ?? 0)
      if (difference !== 0) return difference
    }
    return partsB.length > partsA.length ? -1 : 0
  }

  private checkCallback(event: PatchEventRecord): void {
    const { code } = event
    if (code !== PatchEvent.UPDATE_PROGRESSION) this.log(`update check code: ${HotPatchHelper.getNameOfCode(code)}`)
    if (this.reportError(CHECK_ERRORS, event)) this.am.onEvent(null)
    else if (code === PatchEvent.ALREADY_UP_TO_DATE || code === PatchEvent.UPDATE_FINISHED) {
      this.log(code === PatchEvent.UPDATE_FINISHED ? 'Update finished in update check' : UP_TO_DATE)
      this.am.onEvent(null)
      this.startGameDirectly()
    } else if (code === PatchEvent.NEW_VERSION_FOUND) {
      this.log('New version found, please try to update.')
      this.am.onEvent(null)
      if (this.beforeUpdatePrepareCallback) this.beforeUpdatePrepareCallback(() => this.prepareUpdate())
      else this.prepareUpdate()
    }
  }

  private prepareUpdate(): void {
    this.log('prepareUpdate')
    this.am.prepareUpdate()
    const { filesToDownload, totalBytes } = this.am
    if (filesToDownload === 0) {
      this.startGameDirectly()
      return
    }
    this.totalBytes = totalBytes
    this.log(`prepare to update, file count:${filesToDownload} size:${HotPatchHelper.getDownloadSizeStr(totalBytes)}`)
    this.updatePrepareCallback?.()
  }

  private startGameDirectly(): void {
    const version = this.am.localManifest?.version ?? ''
    const isUsual = this.targetHost === hostOfSystem(this.defaultHost)
    this.startGameCallback?.(isUsual ? version : `${version}(${this.targetHost})`)
  }

  // --- the download

  startUpdate(): void {
    this.am.onEvent((event) => this.patchCallback(event))
    this.log('start hot patch ----------------------')
    this.am.update()
  }

  /** Downloads the failed files again. Files that are complete stay counted, so that the progress doesn't fall back. */
  retryUpdate(): void {
    this.log('retryUpdate()')
    this.failedItems = []
    const before = this.am.totalBytes
    this.am.retryFailed()
    const left = this.am.totalBytes
    this.downloadedBytesBeforeRetry += before - left
    const [pre, next, downloaded] = [before, left, this.downloadedBytesBeforeRetry].map((bytes) => HotPatchHelper.getDownloadSizeStr(bytes))
    this.log(`total bytes pre:${pre}, new:${next}, downloaded:${downloaded}`)
  }

  getDownloadedBytes(): number {
    return this.downloadedBytesBeforeRetry + this.am.downloadedBytes
  }

  private patchCallback(event: PatchEventRecord): void {
    const { code, message, assetId } = event
    switch (code) {
      case PatchEvent.ASSET_UPDATED:
        return
      case PatchEvent.UPDATE_PROGRESSION:
        this.onProgress()
        return
    }
    this.log(`hot patch code: ${HotPatchHelper.getNameOfCode(code)}`)
    if (code === PatchEvent.ERROR_UPDATING) {
      this.failedItems.push(`${assetId}, ${message}`)
      // The progress falls, because the failed file's bytes no longer count.
      this.showProgress()
    } else if (code === PatchEvent.UPDATE_FAILED) {
      this.log(`failed asset list(${this.failedItems.length}):${this.failedItems.join('\n')}`)
      this.filesFailedCallback?.(this.failedItems)
    } else if (code === PatchEvent.UPDATE_FINISHED || code === PatchEvent.ALREADY_UP_TO_DATE) {
      this.log(code === PatchEvent.UPDATE_FINISHED ? `Update finished. ${message}` : UP_TO_DATE)
      this.finishPatch()
    } else if (this.reportError(UPDATE_ERRORS, event)) this.clearUpdateDeactiveCheckTimer()
  }

  private showProgress(): void {
    this.progressCallback?.(this.getDownloadedBytes() / this.totalBytes)
  }

  private onProgress(): void {
    this.showProgress()
    if (this.updateDeactived) {
      this.updateDeactived = false
      this.updateReactiveCallback?.()
    }
    this.startUpdateDeactiveCheckTimer()
  }

  private finishPatch(): void {
    this.clearUpdateDeactiveCheckTimer()
    this.am.onEvent(null)
    // The manifest is stored as it was published, because the installed one must not name a host that a tester has picked.
    const published = this.files.readText(this.tempStoragePath + TEMP_MANIFEST_FILENAME)
    if (published !== null) this.files.writeText(`${this.storagePath}/${MANIFEST_FILE_NAME}`, published)
    this.saveSearchPaths()
    this.restart()
  }

  /** Happens when the app was closed right after a patch or has lost its storage. Without the path, it would use its old files as if they were the new ones. */
  private isSearchPathMissing(): boolean {
    const [folder] = this.am.localManifest?.searchPaths ?? []
    return folder !== undefined && !storage.getItem(SEARCH_PATHS_KEY)?.includes(JSON.stringify(folder))
  }

  /** From the next start on, patched files are used first. false: the paths can't be saved. */
  private saveSearchPaths(): boolean {
    const front = this.am.localManifest?.searchPaths ?? []
    this.log(`new search path:${JSON.stringify(front)}`)
    const paths = [...front, ...this.files.getSearchPaths().filter((path) => !front.includes(path))]
    this.files.setSearchPaths(paths)
    return storage.setItem(SEARCH_PATHS_KEY, JSON.stringify(paths))
  }

  private restart(): void {
    setPatchTime(wallNow())
    if (this.restartHandler) this.restartHandler()
    else timers.once(() => app.restart(), 100)
  }

  private startUpdateDeactiveCheckTimer(): void {
    this.clearUpdateDeactiveCheckTimer()
    this.deactiveCheckTimer = timers.once(() => {
      this.log('update deactived')
      this.updateDeactived = true
      this.updateDeactiveCallback?.()
    }, STALL_TIMEOUT_MS)
  }

  private clearUpdateDeactiveCheckTimer(): void {
    timers.clear(this.deactiveCheckTimer)
    this.deactiveCheckTimer = 0
  }

  // --- helpers

  /** Returns to the usual host. With a wrong one, the tester couldn't start the game any more. */
  resetHotPatchSetting(): void {
    storage.setItem(PATCH_HOST_KEY, '')
  }

  dispose(): void {
    this.clearUpdateDeactiveCheckTimer()
    this.am?.onEvent(null)
  }

  private reportError(errors: Errors, { code, message }: PatchEventRecord): boolean {
    const error = errors[code]
    if (!error) return false
    const text = error.describe(message)
    this.log(text)
    this.errCallback?.(text, error.code)
    return true
  }

  /** Doesn't use cached files, and fails when nothing more arrives. */
  private downloadManifest(name: string, path: string, ok: () => void, failed: () => void): void {
    const url = `${this.targetHost}${name}?v=${wallNow()}`
    let isOver = false
    let timer: TimerId = 0
    const waitForMore = () => {
      timers.clear(timer)
      if (!isOver) timer = timers.once(() => end(failed), MANIFEST_TIMEOUT_MS)
    }
    const end = (next: () => void) => {
      if (isOver) return
      isOver = true
      timers.clear(timer)
      next()
    }
    const fail = (_task: DownloadTask, code: number, internalCode: number, text: string) => {
      this.log(`error downloading ${url}, code:${code}, errorCodeInternal:${internalCode}, errorStr:${text}`)
      end(failed)
    }
    waitForMore()
    downloader.download(url, path, () => end(ok), fail, waitForMore)
  }

  private log(text: string): void {
    console.log(`${TAG} ${text}`)
    this.logCallback?.(`${TAG} ${text}`)
  }
}

function completeHost(host: string): string {
  return host.endsWith('/') ? host : `${host}/`
}

/** Patches for iOS are in a folder of their own. */
function hostOfSystem(host: string): string {
  return app.os === 'ios' ? completeHost(host).replace(/\/$/, '_ios/') : completeHost(host)
}
