import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { hostBridge } from '#common/hostBridge'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import { EVENT_CLOSE, EVENT_IO_ERROR } from '#net/PomeloScoketEx'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import type { Reply } from '#net/reply'
import { isAccepted, readable, showServerRefusal } from '#net/reply'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'

/** A battle host to measure, as the login names it. */
export interface PingHost {
  host: string
  port: string | number
  /** How many samples to take. */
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
  /** null: the phone's host measures. */
  pomelo: PomeloScoket | null
}

type ConnectTask = PingHost & { taskId: number }

const FAILED = 9999
const TICK = 20
const COLLECT_EVERY = 600_000

/** How long the way to each battle host takes. */
export class PingMgr {
  private static _instance: PingMgr | undefined

  readonly badNetValue = 150
  readonly maxTaskNum = 4
  private nextPingTime = Number.NEGATIVE_INFINITY
  private pingInfoArr: PingHost[] = []
  private cacheList = new Map<string, number[]>()
  private m_pPingCacheList: PingResult[] = []
  private m_pAllPingTaskList: PingTask[] = []
  private m_pAllPomeloTaskList: ConnectTask[] = []
  /** Tasks in flight, with the connection that they use. */
  private m_pCurPingTaskIdList = new Map<number, PomeloScoket | null>()
  private m_pTaskId = 0
  private m_pCookie: TimerId = 0

  static get instance(): PingMgr {
    PingMgr._instance ??= new PingMgr()
    return PingMgr._instance
  }

  /** Phones measure through their host, browsers with a connection of our own. */
  get useAppPing(): boolean {
    return Config.isAndroid || Config.isIOS
  }

  /** True at most once in ten minutes: then it is time for a new collection. */
  checkPing(): boolean {
    const time = now()
    if (time - this.nextPingTime <= COLLECT_EVERY) return false
    this.nextPingTime = time
    return true
  }

  getPingCacheList(): PingResult[] {
    return this.m_pPingCacheList
  }

  setPingCacheList(list: PingResult[]): void {
    this.m_pPingCacheList = list
  }

  /** Without any result every host counts as bad; iOS never judges. */
  hostIsBad(host: string): boolean {
    if (Config.isIOS) return false
    if (!this.m_pPingCacheList?.length) return true
    return this.m_pPingCacheList.some(({ ip, ping }) => ip.includes(host) && ping >= this.badNetValue)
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
    for (const info of this.pingInfoArr) if (info) this.plan(info)
    this.m_pCookie = timers.every(() => this.onTime(), TICK)
  }

  private plan(info: PingHost): void {
    if (Config.isIOS) this.m_pAllPingTaskList.push({ ...info, taskId: ++this.m_pTaskId, isClose: false, pomelo: null })
    else if (this.useAppPing) this.addPings(info, null)
    else this.m_pAllPomeloTaskList.push({ ...info, taskId: ++this.m_pTaskId })
  }

  private addPings(info: PingHost, pomelo: PomeloScoket | null): void {
    for (let i = 1; i <= info.pingNum; i++) {
      this.m_pAllPingTaskList.push({ ...info, taskId: ++this.m_pTaskId, isClose: i === info.pingNum, pomelo })
    }
  }

  /** Few at a time, so that the measuring doesn't spoil what it measures. */
  private onTime(): void {
    this.run(this.m_pAllPingTaskList, (task) => this.doPing(task))
    this.run(this.m_pAllPomeloTaskList, (task) => this.doCreatePomel(task))
    if (this.m_pCurPingTaskIdList.size > 0) return
    timers.clear(this.m_pCookie)
    this.m_pCookie = 0
  }

  private run<T extends { taskId: number; pomelo?: PomeloScoket | null }>(waiting: T[], run: (task: T) => void): void {
    while (waiting.length > 0 && this.m_pCurPingTaskIdList.size < this.maxTaskNum) {
      const task = waiting.shift() as T
      this.m_pCurPingTaskIdList.set(task.taskId, task.pomelo ?? null)
      run(task)
    }
  }

  private end(taskId: number): void {
    this.m_pCurPingTaskIdList.delete(taskId)
  }

  /** The connection is closed by the server, after the last ping. */
  private doCreatePomel(task: ConnectTask): void {
    const socket = PomeloSocketFactory.createPomelo()
    socket.isPingType = true
    this.m_pCurPingTaskIdList.set(task.taskId, socket)
    // On a lost or refused connection no answer will come.
    for (const event of [EVENT_IO_ERROR, EVENT_CLOSE]) socket.on(event, () => this.endAll(socket))
    socket.on('error', () => {
      this.endAll(socket)
      socket.disconnect()
    })
    socket.init(task.host, String(task.port), () => {
      this.addPings(task, socket)
      this.end(task.taskId)
    })
  }

  private endAll(socket: PomeloScoket): void {
    for (const [taskId, used] of this.m_pCurPingTaskIdList) if (used === socket) this.end(taskId)
  }

  private doPing(task: PingTask): void {
    if (task.pomelo) this.socketPing(task, task.pomelo)
    else if (Config.isIOS) void this.iosDoPing(task)
    else void this.androidDoPing(task)
  }

  private socketPing({ taskId, host, isClose }: PingTask, socket: PomeloScoket): void {
    if (!socket.isConnected()) {
      this.end(taskId)
      return
    }
    const sentAt = now()
    const take = (reply: Reply) => {
      this.doSetPingValue(host, isAccepted(reply) ? reply.revTime - sentAt : FAILED, isClose)
      this.end(taskId)
    }
    socket.Request('clientHostPing.clientHostPingHandler.getPing', { isClose }, readable(take))
  }

  private async androidDoPing({ taskId, host, isClose }: PingTask): Promise<void> {
    const value = await hostBridge()?.pingAsync(host, 1)
    this.doSetPingValue(host, sample(value), isClose)
    this.end(taskId)
  }

  /** All samples of the host come at once. */
  private async iosDoPing({ taskId, host, pingNum }: PingTask): Promise<void> {
    const values = ((await hostBridge()?.pingAsync(host, pingNum)) as number[] | undefined) ?? new Array<number>(pingNum).fill(FAILED)
    values.forEach((value, i) => {
      this.doSetPingValue(host, sample(value), i === values.length - 1)
    })
    this.end(taskId)
  }

  private doSetPingValue(host: string, value: number, isLast: boolean): void {
    const samples = this.cacheList.get(host) ?? []
    this.cacheList.set(host, samples)
    samples.push(value)
    if (!isLast) return
    const result = { ip: host, ping: meanWithoutLargest(samples) }
    this.m_pPingCacheList.push(result)
    updatePingList([result])
  }
}

/** Tells the matching service, which chooses hosts by it. */
export function updatePingList(pingList: PingResult[]): void {
  CMD.instance.sendClientRequest('WispwoldArea.matchHandler.updatePingList', { pingList }, showServerRefusal)
}

function sample(value: unknown): number {
  const ms = Number(value ?? Number.NaN)
  return ms === -1 || Number.isNaN(ms) ? FAILED : ms
}

/** A single sample is its own mean. */
function meanWithoutLargest(samples: number[]): number {
  if (samples.length === 1) return samples[0]
  const sum = samples.reduce((total, value) => total + value, 0)
  return (sum - Math.max(...samples)) / (samples.length - 1)
}
