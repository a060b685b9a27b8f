import { above } from '#common/above'
import { BattleTime } from '#common/BattleTime'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import type { AUDIENCE_TYPE } from '#common/define/Enums'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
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
import { isBusy } from '#session/rules/popups'

/** Hears the status of every download, and (200, true) when a whole record is in. */
export type StatusCallback = (status: number, done: boolean) => void

export interface Download {
  abort(): void
}

/** What belongs to one watch call. Answers that find another one in its place are dropped. */
interface Watch {
  /** The sub-file without which nothing can be shown. */
  firstIndex: number
  download?: Download
  isDecoding?: boolean
  /** The last download brought nothing. */
  hasFailed?: boolean
  /** Archives in a row that could not be read. */
  unreadable: number
  /** Only when a whole record is watched. */
  firstFile?: RecordSubFile
}

const OK = 200
const BROKEN = 500
/** ms until a sub-file that the server hasn't written yet is asked for again. */
const RETRY_AFTER = 3000
/** The one in play and the next. */
const FILES_AHEAD = 2
/** After so many in a row the address is taken to lead to no record at all. */
const MOST_UNREADABLE = 3
/** By `GlobalValue.debugRecord`. */
const DEBUG_CAMPS = [RoleType.GHOST, RoleType.HUMAN]

/** Downloads a recorded battle and hands its pushes to an unconnected battle socket, one server frame whenever the battle asks. */
export class RecordPlayer {
  private static _inst: RecordPlayer | undefined

  /** Callers start no other watch while it is on; downloads that end while it is off are dropped. */
  loadingRecord = false
  /** A whole record; false: a battle that is still running. */
  isWatchRecord = false
  /** The one in play first. */
  protected subFileCache: ByteArray[] = []
  /** The sub-file that is asked for next. */
  protected fileIndex = 1
  protected fileUrl = ''
  protected isFinal = false
  protected simPomelo: BattlePomeloScoket | undefined
  private audienceType: AUDIENCE_TYPE | undefined
  /** Whom the player watches in a whole record. */
  private watchedUser: string | number | null = null
  private askedAt = 0
  /** The player's room when the watch began. */
  private roomId = 0
  private watch: Watch = { firstIndex: 1, unreadable: 0 }

  static get inst(): RecordPlayer {
    RecordPlayer._inst ??= new RecordPlayer()
    return RecordPlayer._inst
  }

  /** Every frame that has arrived has been played. */
  get hasRunDry(): boolean {
    return this.subFileCache.length === 0
  }

  // --- watching

  /** Follows a running battle from that sub-file on, fetching ahead as it plays. */
  watchSubRecord(url: string, firstIndex = 1, audienceType?: AUDIENCE_TYPE): void {
    this.begin(url, firstIndex, audienceType)
    this.isWatchRecord = false
    this.fetch()
  }

  /** Plays from the beginning, once every sub-file is in. Until then it can be cancelled. */
  watchWholeRecord(url: string, userID: string | number | null, audienceType: AUDIENCE_TYPE, callback?: StatusCallback): Download {
    this.clear()
    this.begin(url, 1, audienceType)
    this.isWatchRecord = true
    this.watchedUser = userID
    this.fetch(callback)
    const watch = this.watch
    return {
      abort: () => {
        if (watch !== this.watch || GlobalValue.watchRecord) return
        this.clearSubFile()
        this.giveUp()
      },
    }
  }

  clear(): void {
    if (this.loadingRecord) this.leaveAudience()
    this.loadingRecord = false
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
    this.roomId = MVCMgr.roomProxy?.roomId ?? 0
  }

  /** The player has gone into a room or a match since then, and the record's battle would take him out of it. */
  private get comesTooLate(): boolean {
    const roomId = MVCMgr.roomProxy?.roomId
    return !GlobalValue.watchRecord && (isBusy() || (!!roomId && roomId !== this.roomId))
  }

  /** Playing stops, and nothing more arrives. */
  protected clearSubFile(): void {
    const { download } = this.watch
    this.watch = { firstIndex: 1, unreadable: 0 }
    download?.abort()
    this.loadingRecord = false
    this.subFileCache = []
  }

  /** A replay that never began must not leave the player a spectator for his next battle, nor that one without what replays don't show. */
  private giveUp(): void {
    this.loadingRecord = false
    if (GlobalValue.watchRecord) return
    this.leaveAudience()
    this.isWatchRecord = false
    if (!GlobalValue.isInBattle) GlobalValue.clearAudienceData()
  }

  /** The player has entered the audience room of a running battle before its record was asked for. */
  private leaveAudience(): void {
    if (!this.isWatchRecord && !GlobalValue.watchRecord && !GlobalValue.isInBattle) AudienceTvHandler.instance.exitAudience()
  }

  /** The caller of a whole record hears of its failure, and a battle on the screen notices by itself. */
  private fail(): void {
    if (this.loadingRecord && !this.isWatchRecord && !GlobalValue.watchRecord) Toasts.show('观战加载失败，请稍后再试')
    this.giveUp()
  }

  // --- downloading

  private fetch(callback?: StatusCallback): void {
    this.loadingRecord = true
    if (!this.watch.isDecoding) this.getNextFile(`${this.fileUrl}&id=${this.fileIndex}`, this.fileIndex, callback)
  }

  private fetchAhead(): void {
    if (this.subFileCache.length < FILES_AHEAD && !this.isFinal) this.fetch()
  }

  /** Does nothing while a download runs. */
  protected getNextFile(url: string, index: number, callback?: StatusCallback): void {
    const watch = this.watch
    if (watch.download) return
    watch.hasFailed = false
    this.askedAt = now()
    watch.download = web.request({ url, binary: true }, (reply) => {
      watch.download = undefined
      if (!hasArrived(reply)) this.failed(url, index, reply)
      callback?.(reply.failure ? BROKEN : reply.status, false)
      if (hasArrived(reply) && this.loadingRecord && watch === this.watch) this.decodeRecordFile(null, reply.bytes, callback)
    })
  }

  /** A later sub-file of a running battle may just not be written yet. */
  private failed(url: string, index: number, { status, failure }: WebReply): void {
    this.watch.hasFailed = true
    console.log(failureText(url, status, failure ? '(error)' : undefined))
    if (failure || status === BROKEN) CMD.instance.clientErrorLog(ClientLogEnum.DOWN_VIDEO_ERR_LOG, failureText(url, status))
    if (status === BROKEN || this.isWatchRecord || index === this.watch.firstIndex) this.fail()
  }

  /** Into the replay cache. */
  downLoadFullRecord(url: string, recordId: string | number): void {
    web.request({ url, binary: true }, (reply) => this.onDownLoadFullRecord(url, recordId, reply))
  }

  protected onDownLoadFullRecord(url: string, recordId: string | number, reply: WebReply): void {
    if (hasArrived(reply)) RecordMgr.saveRecordInLocal(reply.bytes, String(recordId))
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
    if (this.comesTooLate) return this.giveUp()
    if (!files) return this.skipUnreadable(callback)
    watch.unreadable = 0
    for (const file of files) this.keep(file)
    if (!this.isWatchRecord) {
      this.startLoadBattle(files[0].loadInfo)
      this.fetchAhead()
    } else if (this.isFinal) this.startWholeRecord((watch.firstFile ?? files[0]).loadInfo, callback)
    else this.fetch(callback)
  }

  private keep(file: RecordSubFile): void {
    this.isFinal = file.isFinal
    if (file.endTime !== 0) BattleTime.inst.battleEndTime = file.endTime * 1000
    this.subFileCache[this.isWatchRecord ? file.number - 1 : this.subFileCache.length] = file.messages
    if (file.number === 1) this.watch.firstFile = file
  }

  /** A running battle goes on without it; a whole record with a hole is a broken one. */
  private skipUnreadable(callback?: StatusCallback): void {
    const watch = this.watch
    if (this.isWatchRecord || ++watch.unreadable >= MOST_UNREADABLE) {
      watch.hasFailed = true
      this.fail()
      callback?.(BROKEN, false)
      return
    }
    if (watch.firstIndex === this.fileIndex - 1) watch.firstIndex++
    this.fetchAhead()
  }

  private startWholeRecord(loadInfo: RecordLoadInfo, callback?: StatusCallback): void {
    this.subFileCache = this.subFileCache.filter(Boolean)
    // Not before: a spectator has no voice, and while the record is fetched the player may enter a room.
    GlobalValue.setAudienceData(this.watchedUser)
    const camp = DEBUG_CAMPS[GlobalValue.debugRecord]
    if (camp !== undefined) GlobalValue.watchUserId = loadInfo.loadData.usersInfo?.find((user: Participant) => user.camp === camp)?.userID ?? ''
    GlobalValue.debugRecord = -1
    this.startLoadBattle(loadInfo)
    callback?.(OK, true)
  }

  protected startLoadBattle(loadInfo: RecordLoadInfo): void {
    GlobalValue.isAudience = true
    GlobalValue.audienceType = this.audienceType
    if (!GlobalValue.watchRecord && this.loadingRecord) ModuleMgr.openModule(loadingScreenOf(loadInfo.battleData), true, { loadInfo, loadType: 1 })
    GlobalValue.watchRecord = true
  }

  // --- playing

  /** The socket has to decode at once, not spread over frames, because each message's route decides whether another one follows. */
  setSimPomelo(socket: BattlePomeloScoket): void {
    this.simPomelo = socket
  }

  /** Delivers the pushes of one more server frame, or as many as there are. */
  getFrame(): void {
    if (this.watch.hasFailed && !this.isFinal && now() - this.askedAt > RETRY_AFTER) this.fetch()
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

/** Files of a phone's own come with status 0. */
function hasArrived({ status, failure }: WebReply): boolean {
  return !failure && (status === OK || status === 0)
}

function failureText(url: string, status: number, reason = '(no response)'): string {
  return `download failed: ${url}, status: ${status}${reason}`
}

/** A damaged message doesn't end the battle. */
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
