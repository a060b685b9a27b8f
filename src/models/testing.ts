/** The lobby's models, without a screen and without a server. */
import '#models/DelayNoticeProxy'
import '#models/InputCacheProxy'
import '#models/ItemProxy'
import '#models/RoleProxy'
import '#models/UserProxy'
import { writeTable } from '#content/tables/writeTable'
import { MVCMgr } from '#framework/MVCMgr'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import type { HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'
import { readers } from '#tables/registry'
import type { TableName } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'

/** A notification that a model has sent. */
type Heard = [name: string, body: unknown]

export interface TestModels {
  ports: HeadlessPorts
  /** What was sent since the last call. */
  heard(): Heard[]
  /** Time stamp of a server record, s, this far from now. */
  stampIn(seconds: number): number
}

/** Noon for the servers, and night for this device: only true times agree. */
const START = Date.UTC(2026, 0, 15, 4)

/** To be called once for each test file. */
export function startModels(): TestModels {
  process.env.TZ = 'America/New_York'
  const ports = headlessPorts({ startDate: START })
  // Reports of table faults would go to the gate's usual port, where somebody may be playing.
  ports.web = { request: () => ({ abort() {} }) }
  registerScene('models', () => {})
  app.boot(ports, 'models')
  MVCMgr.start()
  const notes: Heard[] = []
  const send = MVCMgr.facade.sendNotification.bind(MVCMgr.facade)
  MVCMgr.facade.sendNotification = (name, body, type) => {
    notes.push([name, body])
    send(name, body, type)
  }
  return {
    ports,
    heard: () => notes.splice(0),
    stampIn: (seconds) => ports.clock.wall() / 1000 + seconds,
  }
}

export function setTables(tables: Partial<Record<TableName, readonly Record<string, unknown>[]>>): void {
  for (const [name, rows] of Object.entries(tables)) readers.get(name)?.init(writeTable(name, tableColumns[name as TableName], rows))
}
