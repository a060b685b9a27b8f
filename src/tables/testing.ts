/** For tests of readers: rows go through the real binary format. */
import { vi } from 'vitest'
import { DateUtil } from '#common/DateUtil'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { writeTable } from '#content/tables/writeTable'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import type { AnyReader } from '#tables/BaseConfig'
import { ConfigInit } from '#tables/ConfigInit'
import type { TableName, TableRow } from '#tables/tableColumns'
import { tableColumns } from '#tables/tableColumns'

registerScene('empty', () => {})
app.boot(headlessPorts(), 'empty')

export function fill<Name extends TableName>(table: Name, rows: readonly Partial<TableRow<Name>>[]): void {
  ConfigInit.inst.getParser(table)?.(writeTable(table, tableColumns[table], rows))
}

export function signIn(user: object): void {
  GlobalValue.userInfo = user as typeof GlobalValue.userInfo
}

/** A player with these numbers in every mode. */
export function signInWithModeData(numbers: object, more: object = {}): void {
  signIn({ getModeData: () => ({ humanStar: 0, ghostStar: 0, ...numbers }), ...more })
}

/** Stops the servers' clock face at a date of a table. */
export function setClock(date: string, milliseconds = 0): void {
  vi.spyOn(ServerTime.instance, 'getServerDateValue').mockReturnValue(DateUtil.configToMillisecond(date) + milliseconds)
}

export function idsOf(rows: readonly { id: number | string }[] | undefined): (number | string)[] | undefined {
  return rows?.map((row) => row.id)
}

/** The getters that these settings change in a row of the table, with their new values. */
export function changesBy(table: TableName, reader: AnyReader, misc: object): Record<string, unknown> {
  const key = tableColumns[table].key
  fill(table, [{ [key]: 1 }, { [key]: 2, misc }])
  const [plain, set] = reader.dicList
  const getters = Object.entries(Object.getOwnPropertyDescriptors(Object.getPrototypeOf(plain))).filter(([, { get }]) => get)
  return Object.fromEntries(getters.filter(([name]) => JSON.stringify(plain[name]) !== JSON.stringify(set[name])).map(([name]) => [name, set[name]]))
}
