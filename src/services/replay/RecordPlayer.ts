import { above } from '#common/above'
import { BattleTime } from '#common/BattleTime'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import type { Received } from '#net/PomeloBase'
import { now } from '#platform/engine/time'
import type { WebReply } from '#platform/net/web'
import { web } from '#platform/net/web'
import type { ByteArray } from '#platform/util/ByteArray'
import { RecordMgr } from '#services/replay/RecordMgr'
import type { RecordLoadInfo, RecordSubFile } from '#services/replay/RecordSubFile'
import { nextMessage, readSubFiles } from '#services/replay/RecordSubFile'
import type { Participant } from '#session/battle/battleRecords'
import { loadingScreenOf } from '#session/battle/loadingScreens'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { watchJoining } from '#session/rules/joining'

/** Called with the status of every download, and with (200, true) when a whole record has been loaded. */
export type StatusCallback = (status: number, done: boolean) => void

export interface Download {
  abort(): void
}

/** The state of one call of a watch function. What is still being downloaded for an earlier call is dropped. */
interface Watch {
  /** The sub-file without which nothing can be shown. */
  firstIndex: number
  download?: Download
  isDecoding?: boolean
  /** Whether the last download failed. */
  hasFailed?: boolean
  /** How many archives in a row could not be read. */
  unreadable: number
  /** Only when a whole record is watched. */
  firstFile?: RecordSubFile
}

const STATUS_OK = 200
const STATUS_ERROR = 500
/** The server may not have written the next sub-file yet, so it is asked for again after this pause. */
const RETRY_PAUSE_MS = 3000
/** The sub-file that is being played and the next one. */
const FILES_AHEAD = 2
/** After this many unreadable archives in a row, the address is taken to hold no record at all. */
const MAX_UNREADABLE = 3
/** Which camp is watched, by `GlobalValue.debugRecord`. */
const DEBUG_CAMPS = [RoleType.GHOST, RoleType.HUMAN]

/** Downloads a recorded battle and hands its pushes to an unconnected battle socket, one server frame whenever the battle asks. */
export class RecordPlayer {
  private static _inst: RecordPlayer | undefined

  /** While it is true, callers start no other watch. Downloads that end while it is false are dropped. */
  loadingRecord = false
  /** true: a whole record is watched; false: a battle that is still running. */
  isWatchRecord = false
  /** The messages of each sub-file; the first is being played. */
  protected subFileCache: ByteArray[] = []
  /** Number of the next sub-file to download. */
  protected fileIndex = 1
  protected fileUrl = ''
  protected isFinal = false
  protected simPomelo: BattlePomeloScoket | undefined
  private audienceType: AUDIENCE_TYPE | undefined
  /** Whom the player watches in a whole record. */
  private watchedUser: string | number | null = null
  private requestedAt = 0
  /** Whether the player has entered a room or a match since the watch began. */
  private hasJoined = () => false
  private watch: Watch = { firstIndex: 1, unreadable: 0 }

  static get inst(): RecordPlayer {
    RecordPlayer._inst ??= new RecordPlayer()
    return RecordPlayer._inst
  }

  /** Whether all that has been downloaded has been played. */
  get hasPlayedAll(): boolean {
    return this.subFileCache.length === 0
  }

  // --- watching

  /** Follows a running battle from that sub-file on, fetching ahead as it plays. */
  watchSubRecord(url: string, firstIndex = 1, audienceType?: AUDIENCE_TYPE): void {
    this.begin(url, firstIndex, audienceType)
    this.isWatchRecord = false
    this.fetchNext()
  }

  /** Plays a finished battle from the beginning, as soon as all its sub-files are loaded. Until then it can be cancelled. */
  watchWholeRecord(url: string, userID: string | number | null, audienceType: AUDIENCE_TYPE, callback?: StatusCallback): Download {
    this.clear()
    this.begin(url, 1, audienceType)
    this.isWatchRecord = true
    this.watchedUser = userID
    this.fetchNext(callback)
    const watch = this.watch
    return {
      abort: () => {
        if (watch === this.watch && !GlobalValue.watchRecord) this.cancelWatch()
      },
    }
  }

  clear(): void {
    if (this.loadingRecord) this.cancelWatch()
  }

  dispose(): void {
    this.clearSubFile()
    this.simPomelo = undefined
    if (RecordPlayer._inst === this) RecordPlayer._inst = undefined
  }

  private begin(url: string, firstIndex: number, audienceType?: AUDIENCE_TYPE): void {
    this.clearSubFile()
    this.watch.firstIndex = firstIndex
    this.fileIndex = firstIndex
    this.fileUrl = url
    this.isFinal = false
    this.audienceType = audienceType
    this.hasJoined = watchJoining()
  }

  /** Playing stops, and nothing more arrives. */
  protected clearSubFile(): void {
    const { download } = this.watch
    this.watch = { firstIndex: 1, unreadable: 0 }
    download?.abort()
    this.loadingRecord = false
    this.subFileCache = []
  }

  /** Undoes a watch whose battle hasn't opened: else the player's next one would be shown to him as a replay is. What plays already goes on. */
  protected cancelWatch(): void {
    this.loadingRecord = false
    if (GlobalValue.watchRecord) return
    this.clearSubFile()
    if (!GlobalValue.isInBattle) {
      // For a running battle he has entered its audience room.
      if (!this.isWatchRecord) AudienceTvHandler.instance.exitAudience()
      GlobalValue.clearAudienceData()
    }
    this.isWatchRecord = false
  }

  // --- downloading

  private fetchNext(callback?: StatusCallback): void {
    this.loadingRecord = true
    if (!this.watch.isDecoding) this.getNextFile(`${this.fileUrl}&id=${this.fileIndex}`, this.fileIndex, callback)
  }

  private fetchAhead(): void {
    if (this.subFileCache.length < FILES_AHEAD && !this.isFinal) this.fetchNext()
  }

  /** Does nothing while a download runs. */
  protected getNextFile(url: string, index: number, callback?: StatusCallback): void {
    const watch = this.watch
    if (watch.download) return
    watch.hasFailed = false
    this.requestedAt = now()
    watch.download = web.request({ url, binary: true }, (reply) => {
      watch.download = undefined
      if (!isDownloaded(reply)) this.failed(url, index, reply)
      callback?.(reply.failure ? STATUS_ERROR : reply.status, false)
      if (isDownloaded(reply) && this.loadingRecord && watch === this.watch) this.decodeRecordFile(null, reply.bytes, callback)
    })
  }

  /** A later sub-file of a running battle may just not be written yet. */
  private failed(url: string, index: number, { status, failure }: WebReply): void {
    this.watch.hasFailed = true
    console.log(failureText(url, status, failure ? '(error)' : undefined))
    if (failure || status === STATUS_ERROR) CMD.instance.clientErrorLog(ClientLogEnum.DOWN_VIDEO_ERR_LOG, failureText(url, status))
    if (status === STATUS_ERROR || this.isWatchRecord || index === this.watch.firstIndex) this.giveUp()
  }

  /** Tells the player, if he has seen nothing of a running battle yet. Whoever has asked for a whole record does that by himself. */
  private giveUp(): void {
    if (this.loadingRecord && !this.isWatchRecord && !GlobalValue.watchRecord) Toasts.show('暂时无法观战，请稍后再试')
    this.clear()
  }

  /** Puts the record into the replay cache. */
  downLoadFullRecord(url: string, recordId: string | number): void {
    web.request({ url, binary: true }, (reply) => this.onDownLoadFullRecord(url, recordId, reply))
  }

  protected onDownLoadFullRecord(url: string, recordId: string | number, reply: WebReply): void {
    if (isDownloaded(reply)) RecordMgr.saveRecordInLocal(reply.bytes, String(recordId))
    else {
      this.loadingRecord = false
      console.log(failureText(url, reply.status))
    }
  }

  // --- decoding

  protected async decodeRecordFile(_download: Download | null, bytes: Uint8Array, callback?: StatusCallback): Promise<void> {
    const watch = this.watch
    this.fileIndex++
    watch.isDecoding = true
    const files = await readSubFiles(bytes).catch((error) => console.error('RecordPlayer/decodeRecordFile', error))
    watch.isDecoding = false
    if (watch !== this.watch || !this.loadingRecord) return
    if (this.hasJoined()) return this.cancelWatch()
    if (!files) return this.skipUnreadable(callback)
    watch.unreadable = 0
    for (const file of files) this.addFile(file)
    if (!this.isWatchRecord) {
      this.startLoadBattle(files[0].loadInfo)
      this.fetchAhead()
    } else if (this.isFinal) this.startWholeRecord((watch.firstFile ?? files[0]).loadInfo, callback)
    else this.fetchNext(callback)
  }

  private addFile(file: RecordSubFile): void {
    this.isFinal = file.isFinal
    if (file.endTime !== 0) BattleTime.inst.battleEndTime = file.endTime * 1000
    this.subFileCache[this.isWatchRecord ? file.number - 1 : this.subFileCache.length] = file.messages
    if (file.number === 1) this.watch.firstFile = file
  }

  /** A running battle is played on without the unreadable sub-file, but a whole record must be complete. */
  private skipUnreadable(callback?: StatusCallback): void {
    const watch = this.watch
    if (this.isWatchRecord || ++watch.unreadable >= MAX_UNREADABLE) {
      watch.hasFailed = true
      this.giveUp()
      callback?.(STATUS_ERROR, false)
      return
    }
    if (watch.firstIndex === this.fileIndex - 1) watch.firstIndex++
    this.fetchAhead()
  }

  private startWholeRecord(loadInfo: RecordLoadInfo, callback?: StatusCallback): void {
    this.subFileCache = this.subFileCache.filter(Boolean)
    // Not earlier: spectators have no voice chat, and the player may be in a room while the record is loaded.
    GlobalValue.setAudienceData(this.watchedUser)
    const camp = DEBUG_CAMPS[GlobalValue.debugRecord]
    if (camp !== undefined) GlobalValue.watchUserId = loadInfo.loadData.usersInfo?.find((user: Participant) => user.camp === camp)?.userID ?? ''
    GlobalValue.debugRecord = -1
    this.startLoadBattle(loadInfo)
    callback?.(STATUS_OK, true)
  }

  protected startLoadBattle(loadInfo: RecordLoadInfo): void {
    const isFirst = !GlobalValue.watchRecord && this.loadingRecord
    GlobalValue.isAudience = true
    GlobalValue.audienceType = this.audienceType
    GlobalValue.watchRecord = true
    if (!isFirst) return
    const screen = loadingScreenOf(loadInfo.battleData)
    ModuleMgr.afterOpening(screen, (isOpen) => isOpen || this.abandon())
    ModuleMgr.openModule(screen, true, { loadInfo, loadType: 1 })
  }

  /** The battle can't be shown. Otherwise the player's next one would be played as a replay, without a connection. */
  abandon(): void {
    if (!GlobalValue.watchRecord || ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) return
    GlobalValue.watchRecord = false
    this.cancelWatch()
  }

  // --- playing

  /** The socket has to decode at once, not spread over frames, because each message's route decides whether another one follows. */
  setSimPomelo(socket: BattlePomeloScoket): void {
    this.simPomelo = socket
  }

  /** Delivers the pushes up to the end of the next server frame, or all that there are. */
  getFrame(): void {
    if (this.watch.hasFailed && !this.isFinal && now() - this.requestedAt > RETRY_PAUSE_MS) this.fetchNext()
    while (this.simPomelo && this.subFileCache.length > 0) {
      const bytes = nextMessage(this.subFileCache[0])
      if (!bytes) {
        this.shiftSubFile()
        continue
      }
      const message = deliver(this.simPomelo, bytes)
      if (message?.route === BattleServerRoute.BATTLE_BRO_FRAME) return
      if (message && settlesWatchedUser(message)) this.clearSubFile()
    }
  }

  protected shiftSubFile(): void {
    this.subFileCache.shift()
    this.fetchAhead()
  }
}

/** For whoever starts a replay, with the status of each download. */
export function tellIfDamaged(status: number): void {
  if (status === STATUS_ERROR) Toasts.show('本场比赛回放文件异常，已自动提交检查')
}

/** Files on the phone itself have status 0. */
function isDownloaded({ status, failure }: WebReply): boolean {
  return !failure && (status === STATUS_OK || status === 0)
}

function failureText(url: string, status: number, reason = '(no response)'): string {
  return `download failed: ${url}, status: ${status}${reason}`
}

/** A damaged message is left out, and the battle goes on. */
export function deliver(socket: BattlePomeloScoket, bytes: Uint8Array): Received | undefined {
  try {
    return socket.onData(bytes)
  } catch (error) {
    console.error('RecordPlayer/getFrame', error)
    return undefined
  }
}

function settlesWatchedUser({ route, body }: Received): boolean {
  return route === BattleServerRoute.BATTLE_SETTLEMENT && String(body?.settlementUserID) === GlobalValue.watchUserId
}

declare module '#common/above' {
  interface Above {
    RecordPlayer: typeof RecordPlayer
  }
}
above.RecordPlayer = RecordPlayer
