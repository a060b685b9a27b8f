/** What reply times say about the network. All times are ms. */
import type { PingRecord } from '#battle/define/requests'

/** Pages of the controller "signal". */
export enum SignalColor {
  RED,
  YELLOW,
  GREEN,
}

export interface TimedPing {
  /** Engine time of the reply, in ms. */
  time: number
  ping: number
}

export interface BadNetworkLimits {
  /** Replies from this on are slow. */
  openWanPingValue: number
  /** This many slow replies mean a bad connection. */
  openWanNum: number
  /** ms. So do replies that are slow for this long without a break. */
  openWanContinuousTime: number
}

const YELLOW_FROM = 110
const RED_FROM = 250

/** Mean of the last ten values, as a whole number; 0 without values. */
export function recentAverage(values: readonly number[]): number {
  const count = Math.min(values.length, 10)
  let sum = 0
  for (let i = values.length - count; i < values.length; i++) sum += values[i]
  return count && Math.trunc(sum / count)
}

/** The best of the last three replies shows the network's present state, the majority of all replies that of the last half minute. */
export function colorOfPings(pings: readonly number[]): SignalColor {
  const count = pings.length
  const best = count >= 3 ? Math.min(pings[count - 1], pings[count - 2], pings[count - 3]) : 0
  let slow = 0
  let fast = 0
  for (const ping of pings) {
    if (ping > RED_FROM) slow++
    else if (ping < YELLOW_FROM) fast++
  }
  if (best >= RED_FROM || slow > count / 2) return SignalColor.RED
  return best < YELLOW_FROM && (fast > count / 2 || count === 0) ? SignalColor.GREEN : SignalColor.YELLOW
}

/** A recorded red has the value 0, as has a missing colour, so the ping decides which of them it is. */
export function colorOfRecord({ ping, color }: PingRecord): SignalColor {
  if (color === SignalColor.YELLOW || color === SignalColor.GREEN) return color
  if (ping >= RED_FROM) return SignalColor.RED
  return ping >= YELLOW_FROM ? SignalColor.YELLOW : SignalColor.GREEN
}

export function isBadNetwork(recentPings: readonly TimedPing[], limits: BadNetworkLimits): boolean {
  let slow = 0
  let slowSince = Infinity
  for (const { time, ping } of recentPings) {
    if (ping < limits.openWanPingValue) {
      slowSince = Infinity
      continue
    }
    slowSince = Math.min(slowSince, time)
    if (++slow >= limits.openWanNum || time - slowSince >= limits.openWanContinuousTime) return true
  }
  return false
}

/** For the operation log. */
export function describePings(pings: readonly number[], threshold: number): string[] {
  const over = pings.filter((ping) => ping > threshold).length
  const average = pings.reduce((sum, ping) => sum + ping, 0) / pings.length
  return [
    `平均:${Math.trunc(average)}`,
    `最大:${Math.trunc(Math.max(...pings))}`,
    `超阈值:${over}/${pings.length}次(${((100 * over) / pings.length).toFixed(1)}%)`,
  ]
}
