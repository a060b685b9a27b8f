import { Config } from '#common/Config'
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { GlobalValue } from '#common/GlobalValue'
import { netSettings } from '#net/netSettings'
import { web } from '#platform/net/web'

/** The folder of the host app on a phone. It differs between devices, which would make equal reports look different. */
const FILES_FOLDER = /file:\/\/\/data\/user\/0\/[^/"]+\/files/

const reportedTableFaults = new Set<string>()

/** Sends a fault of the client to the log service, which needs no connection to a game server. A report that can't be delivered is lost. */
export function sendErrorReport(kind: ClientLogEnum, memo: unknown, level: number | string): void {
  if (memo === undefined || memo === null) return
  const report = { logID: 33, p1: String(level), p2: GlobalValue.userInfo?.userID ?? '', memo, p3: String(kind) }
  const text = JSON.stringify(report).replace(FILES_FOLDER, 'app/')
  const { logService, publicApiHosts } = netSettings
  const service = publicApiHosts.includes(Config.serverHost ?? '') ? logService.public : logService.internal
  web.post(`${service}/serverApi/clientLog?v=${Math.random()}`, text)
}

/**
 * Reports a missing row of a table, each one once in a run. A server that is newer than the client may name such rows, and some screens then look for them
 * in every frame.
 */
export function reportTableFault(memo: unknown): void {
  const text = JSON.stringify(memo)
  if (reportedTableFaults.has(text)) return
  reportedTableFaults.add(text)
  sendErrorReport(ClientLogEnum.CONFIG_ERROR, memo, 1)
}
