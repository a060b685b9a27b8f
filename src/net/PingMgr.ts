import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { hostBridge } from '#common/hostBridge'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import { EVENT_CLOSE, EVENT_IO_ERROR } from '#net/PomeloScoketEx'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import type { Reply } from '#net/reply'
import { isAccepted, LOST, readable, showServerRefusal } from '#net/reply'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'

/** A battle host to measure, as the login names it. */
export interface PingHost {
  host: string
  port: string | number
  /** How often it is pinged. */
  pingNum: number
}

/** The result of a host in ms. */
export interface PingResult {
  ip: string
  ping: number
}

interface PingTask extends PingHost {
  taskId: number
  /** The last sample of its host. */
  isClose: boolean
  /** null: the phone's app pings. */
  pomelo: PomeloScoket | null
}

type ConnectTask = PingHost & { taskId: number }

const FAILED_PING = 9999
const TICK_MS = 20
const COLLECT_INTERVAL_MS = 600_000

/** Measures how quickly each battle host answers. */
export class PingMgr {
  private static _instance: PingMgr | undefined

  readonly badNetValue = 150
  readonly maxTaskNum = 4
  private lastCollection = Number.NEGATIVE_INFINITY
  private pingInfoArr: PingHost[] = []
  private cacheList = new Map<string, number[]>()
  private m_pPingCacheList: PingResult[] = []
  private m_pAllPingTaskList: PingTask[] = []
  private m_pAllPomeloTaskList: ConnectTask[] = []
  /** Running tasks by id, with the connection that they use. */
  private m_pCurPingTaskIdList = new Map<number, PomeloScoket | null>()
  private m_pTaskId = 0
  private m_pCookie: TimerId = 0

  static get instance(): PingMgr {
    PingMgr._instance ??= new PingMgr()
    return PingMgr._instance
  }

  /** On phones the app pings the hosts, in browsers the client does so over a connection of its own. */
  get useAppPing(): boolean {
    return Config.isAndroid || Config.isIOS
  }

  /** true, at most once in ten minutes: a new collection is due. */
  checkPing(): boolean {
    const time = now()
    if (time - this.lastCollection <= COLLECT_INTERVAL_MS) return false
    this.lastCollection = time
    return true
  }

  getPingCacheList(): PingResult[] {
    return this.m_pPingCacheList
  }

  setPingCacheList(list: PingResult[]): void {
    this.m_pPingCacheList = list
  }

  /** Without any result every host counts as bad. On iOS none does. */
  hostIsBad(host: string): boolean {
    if (Config.isIOS) return false
    if (!this.m_pPingCacheList?.length) return true
    return this.m_pPingCacheList.some(({ ip, ping }) => (ip === host || ip.startsWith(`${host}:`)) && ping >= this.badNetValue)
  }

  allHostIsBad(): boolean {
    return !Config.isIOS && !this.m_pPingCacheList?.some(({ ping }) => ping < this.badNetValue)
  }

  // --- a collection

  startPingCollect(): void {
    hostBridge()?.cancelAllPings()
    this.pingInfoArr = [...(GlobalValue.userInfo?.battleServerPingInfo ?? [])]
    this.cacheList.clear()
    this.m_pPingCacheList = []
    this.m_pAllPingTaskList = []
    this.m_pAllPomeloTaskList = []
    this.m_pCurPingTaskIdList.clear()
    timers.clear(this.m_pCookie)
    for (const info of this.pingInfoArr) if (info) this.addTasks(info)
    this.m_pCookie = timers.every(() => this.onTime(), TICK_MS)
  }

  private addTasks(info: PingHost): void {
    if (Config.isIOS) this.m_pAllPingTaskList.push({ ...info, taskId: ++this.m_pTaskId, isClose: false, pomelo: null })
    else if (this.useAppPing) this.addPings(info, null)
    else this.m_pAllPomeloTaskList.push({ ...info, taskId: ++this.m_pTaskId })
  }

  private addPings(info: PingHost, pomelo: PomeloScoket | null): void {
    for (let i = 1; i <= info.pingNum; i++) {
      this.m_pAllPingTaskList.push({ ...info, taskId: ++this.m_pTaskId, isClose: i === info.pingNum, pomelo })
    }
  }

  /** Starts few tasks at a time, because they would slow each other down. */
  private onTime(): void {
    this.startTasks(this.m_pAllPingTaskList, (task) => this.doPing(task))
    this.startTasks(this.m_pAllPomeloTaskList, (task) => this.doCreatePomel(task))
    if (this.m_pCurPingTaskIdList.size > 0) return
    timers.clear(this.m_pCookie)
    this.m_pCookie = 0
  }

  private startTasks<T extends { taskId: number; pomelo?: PomeloScoket | null }>(waiting: T[], start: (task: T) => void): void {
    while (waiting.length > 0 && this.m_pCurPingTaskIdList.size < this.maxTaskNum) {
      const task = waiting.shift() as T
      this.m_pCurPingTaskIdList.set(task.taskId, task.pomelo ?? null)
      start(task)
    }
  }

  /** false for a task of an earlier collection, whose answer comes too late. */
  private isRunning(taskId: number): boolean {
    return this.m_pCurPingTaskIdList.has(taskId)
  }

  private endTask(taskId: number): void {
    this.m_pCurPingTaskIdList.delete(taskId)
  }

  /** The connection is closed by the server, after the last ping. */
  private doCreatePomel(task: ConnectTask): void {
    const socket = PomeloSocketFactory.createPomelo()
    socket.isPingType = true
    this.m_pCurPingTaskIdList.set(task.taskId, socket)
    // On a lost or refused connection no answer will come.
    for (const event of [EVENT_IO_ERROR, EVENT_CLOSE]) socket.on(event, () => this.endTasksOf(socket))
    socket.on('error', () => {
      this.endTasksOf(socket)
      socket.disconnect()
    })
    socket.init(task.host, String(task.port), () => {
      if (this.isRunning(task.taskId)) this.addPings(task, socket)
      else socket.disconnect()
      this.endTask(task.taskId)
    })
  }

  private endTasksOf(socket: PomeloScoket): void {
    for (const [taskId, used] of this.m_pCurPingTaskIdList) if (used === socket) this.endTask(taskId)
  }

  private doPing(task: PingTask): void {
    if (task.pomelo) this.socketPing(task, task.pomelo)
    else if (Config.isIOS) void this.iosDoPing(task)
    else void this.androidDoPing(task)
  }

  private socketPing(task: PingTask, socket: PomeloScoket): void {
    const { taskId, isClose } = task
    if (!socket.isConnected()) {
      this.endTask(taskId)
      return
    }
    const sentAt = now()
    const onReply = (reply: Reply) => {
      // A host that doesn't answer is no news for the player.
      this.doSetPingValue(task, reply.code !== LOST && isAccepted(reply) ? reply.revTime - sentAt : FAILED_PING, isClose)
      this.endTask(taskId)
    }
    socket.Request('clientHostPing.clientHostPingHandler.getPing', { isClose }, readable(onReply))
  }

  private async androidDoPing(task: PingTask): Promise<void> {
    const value = await hostBridge()?.pingAsync(task.host, 1)
    this.doSetPingValue(task, toSample(value), task.isClose)
    this.endTask(task.taskId)
  }

  /** All samples of the host come at once. */
  private async iosDoPing(task: PingTask): Promise<void> {
    const { taskId, host, pingNum } = task
    const values = ((await hostBridge()?.pingAsync(host, pingNum)) as number[] | undefined) ?? new Array<number>(pingNum).fill(FAILED_PING)
    values.forEach((value, i) => {
      this.doSetPingValue(task, toSample(value), i === values.length - 1)
    })
    this.endTask(taskId)
  }

  private doSetPingValue({ taskId, host }: PingTask, value: number, isLast: boolean): void {
    if (!this.isRunning(taskId)) return
    const samples = this.cacheList.get(host) ?? []
    this.cacheList.set(host, samples)
    samples.push(value)
    if (!isLast) return
    const result = { ip: host, ping: meanWithoutLargest(samples) }
    this.m_pPingCacheList.push(result)
    updatePingList([result])
  }
}

/** Sends the results to the matching service, which chooses battle hosts by them. */
export function updatePingList(pingList: PingResult[]): void {
  CMD.instance.sendClientRequest('WispwoldArea.matchHandler.updatePingList', { pingList }, showServerRefusal)
}

function toSample(value: unknown): number {
  const ms = Number(value ?? Number.NaN)
  return ms === -1 || Number.isNaN(ms) ? FAILED_PING : ms
}

/** The mean of all samples but the largest; with a single sample, that one. */
function meanWithoutLargest(samples: number[]): number {
  if (samples.length === 1) return samples[0]
  const sum = samples.reduce((total, value) => total + value, 0)
  return (sum - Math.max(...samples)) / (samples.length - 1)
}
