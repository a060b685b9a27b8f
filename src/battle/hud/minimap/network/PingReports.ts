/*
 * Gathers each reply time into two separate batches, which are emptied on their own clocks: one
 * goes to the battle server, the other is summed up in the operation log. Both intervals are
 * checked only when the owner calls in, so a batch can grow past its interval.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { describePings } from '#battle/hud/minimap/network/pingRules'
import { LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { CMD } from '#net/CMD'
import { NetworkType } from '#platform/ports'
import { BattleMiscConfig } from '#tables/readers/BattleMiscConfig'

const LOG_INTERVAL_MS = 10_000

/** Collects reply times, and hands them in batches to the battle server and to the operation log. */
export class PingReports {
  netTypeChanges = 0
  private forServer: number[] = []
  private forLog: number[] = []
  /**
   * Starting from 0 makes the first call with a positive time report at once, even with an empty
   * batch.
   */
  private nextReportAt = 0
  private lastLogAt: number | undefined

  add(ping: number): void {
    this.forServer.push(ping)
    this.forLog.push(ping)
  }

  reportIfDue(engineTime: number): void {
    if (engineTime <= this.nextReportAt) return
    this.nextReportAt = engineTime + setting('delayDistance', 30_000)
    CombatApi.link.requests.clientPing(this.forServer, socketType())
    // A new array, so that later replies don't change the one just handed to the request.
    this.forServer = []
  }

  logIfDue(engineTime: number): void {
    // The first call only starts the clock; the first entry follows more than 10 seconds later.
    this.lastLogAt ??= engineTime
    if (engineTime - this.lastLogAt <= LOG_INTERVAL_MS) return
    this.lastLogAt = engineTime
    // An empty batch has no average or maximum, so it is logged as "no data" instead.
    logAction(LogId.Log_3000, ...(this.forLog.length > 0 ? this.describe() : ['!无数据']))
    this.forLog = []
    this.netTypeChanges = 0
  }

  private describe(): string[] {
    return [
      ...describePings(this.forLog, setting('delayThreshold', 100)),
      `网络类型切换:${this.netTypeChanges}次`,
      `网络类型:${isOnMobileData() ? '移动数据' : '局域网'}`,
      `网络协议:${socketType()}`,
    ]
  }
}

export function isOnMobileData(): boolean {
  return GlobalValue.getNetworkType() === NetworkType.WWAN
}

function setting(id: string, otherwise: number): number {
  // A missing, non-numeric or zero setting falls back to the default.
  return Number(BattleMiscConfig.inst.getValueById(id)) || otherwise
}

function socketType(): number {
  return CMD.instance.getBattlePomelo()?.scoketType ?? 1
}
