import { BattleTime } from '#common/BattleTime'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import type { Download, StatusCallback } from '#services/replay/RecordPlayer'
import { deliver, RecordPlayer } from '#services/replay/RecordPlayer'
import type { RecordLoadInfo } from '#services/replay/RecordSubFile'
import { nextMessage, readSubFiles } from '#services/replay/RecordSubFile'

const FILE_SECONDS = 30

/** Where in the record a training is now: the number of the sub-file, from 1, and the seconds to skip in it. All times are in seconds. */
export function startingPoint(passTrainingTime: number, trainingTime: number, videoTime: number): { fileIndex: number; skip: number } {
  const elapsed = passTrainingTime > 0 ? Math.max(0, Math.min(videoTime - (trainingTime - passTrainingTime), videoTime - 1)) : 0
  return { fileIndex: Math.floor(elapsed / FILE_SECONDS) + 1, skip: elapsed % FILE_SECONDS }
}

interface Loading {
  videoId: number | string
  url: string
  fileIndex: number
  /** Called with the state of the battle at the start of the first sub-file. */
  loaded(loadInfo: RecordLoadInfo): void
  failed(): void
}

/** Downloads the rest of a training's record before it is played. The download is that of the spectators' player, but no battle is opened. */
export class TrainingRecordPlayer extends RecordPlayer {
  override isWatchRecord = true
  /** Archives that were downloaded and read. A second attempt downloads only the others. */
  private readonly fileCache = new Map<string, Uint8Array>()
  private loading: Loading | null = null
  private m_pLoadInfo: RecordLoadInfo | null = null

  getRecordFile(loading: Loading): void {
    this.clearSubFile()
    this.loadingRecord = true
    this.fileIndex = loading.fileIndex
    this.m_pLoadInfo = null
    this.loading = loading
    this.request(loading)
  }

  override getFrame(): void {
    while (this.simPomelo && this.subFileCache.length > 0) {
      const bytes = nextMessage(this.subFileCache[0])
      const message = bytes && deliver(this.simPomelo, bytes)
      if (!bytes) this.subFileCache.shift()
      if (message?.route === BattleServerRoute.BATTLE_BRO_FRAME) return
      if (message?.route !== BattleServerRoute.BATTLE_SETTLEMENT) continue
      if (!message.body?.settlementUserID) this.clearSubFile()
      return
    }
  }

  override dispose(): void {
    this.loading = null
    super.dispose()
  }

  protected override async decodeRecordFile(_download: Download | null, bytes: Uint8Array): Promise<void> {
    const loading = this.loading
    const files = await readSubFiles(bytes).catch(() => null)
    if (!loading || loading !== this.loading) return
    if (!files) return loading.failed()
    this.fileCache.set(this.getFileCacheKey(loading), bytes)
    this.fileIndex++
    this.m_pLoadInfo ??= files[0].loadInfo
    for (const { messages, isFinal, endTime } of files) {
      this.subFileCache.push(messages)
      this.isFinal = isFinal
      if (endTime) BattleTime.inst.battleEndTime = endTime * 1000
    }
    if (this.isFinal) loading.loaded(this.m_pLoadInfo)
    else this.request(loading)
  }

  /** A training makes nobody a spectator, so there is nothing to undo. */
  protected override cancelWatch(): void {
    this.loadingRecord = false
  }

  private request(loading: Loading): void {
    const cached = this.fileCache.get(this.getFileCacheKey(loading))
    // Local files of a phone are delivered with status 0.
    const checkStatus: StatusCallback = (status) => {
      if (![0, 200].includes(status) && loading === this.loading) loading.failed()
    }
    if (cached) void this.decodeRecordFile(null, cached)
    else this.getNextFile(`${loading.url}&id=${this.fileIndex}`, this.fileIndex, checkStatus)
  }

  private getFileCacheKey({ videoId }: Loading): string {
    return `${videoId}_${this.fileIndex}`
  }
}
