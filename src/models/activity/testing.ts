/** Activities of a signed-in player, without a screen and without a server. */
import '#framework/stored/LocalStorageMgr'
import '#models/activity/endings'
import '#models/ActivityProxy'
import '#tables/ConfigInit'
import { ChannelFun } from '#common/ChannelFun'
import { ActivityModuleType } from '#common/define/Enums'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import type { ActivityUpdate } from '#models/ActivityProxy'
import { setTables } from '#models/testing'
import { tableColumns } from '#tables/tableColumns'

type Rows = Parameters<typeof setTables>[0]

export interface World {
  /** The servers' wall clock. */
  now?: string
  user?: object
  roles?: object[]
  /** Columns beside those of `activityRow`, by activity. */
  activities?: Record<number, object>
  tables?: Rows
  records?: ActivityUpdate
}

/** A time of the servers' wall clock, "2026-01-15 12:00", as a time stamp of a record. */
export function stamp(time: string): number {
  return Date.parse(`${time.replace(' ', 'T')}+08:00`) / 1000
}

export function setClock(time: string): void {
  ServerTime.instance.init(stamp(time) * 1000)
}

function activityRow(id: number, columns: object): Record<string, unknown> {
  const time = { startTime: '2026~1~1', endTime: '2026~3~7' }
  return { id, activityID: id, isOpen: 1, ...time, displayRule: 'always_show', moduleType: ActivityModuleType.ACTIVITY_CENTER, level: 0, ...columns }
}

const noRows = Object.fromEntries(Object.keys(tableColumns).map((name) => [name, []]))

/** Nothing is left of the world before. It is Thursday noon, and the player's first day. */
export function setWorld({ now = '2026-01-15 12:00', user, roles = [], activities = {}, tables, records = {} }: World): void {
  ChannelFun.getPidRaw = () => '-1'
  const activity = Object.entries(activities).map(([id, columns]) => activityRow(Number(id), columns))
  setTables({ ...noRows, channelShield: [{ id: '-1' }], activity, ...tables })
  setClock(now)
  const { activityProxy, roleProxy, inputCacheProxy } = MVCMgr
  Object.assign(MVCMgr, { activityProxy: renewed(activityProxy), roleProxy: renewed(roleProxy), inputCacheProxy: renewed(inputCacheProxy) })
  MVCMgr.roleProxy.initRole(roles as never)
  MVCMgr.userProxy.init({ uid: 'tester', firstLoginTime: stamp('2026-01-15 09:00'), maxRoleLevel: 1, ...user })
  MVCMgr.activityProxy.updateUserActivityData(records)
}

function renewed<Model extends typeof MVCMgr.activityProxy | typeof MVCMgr.roleProxy | typeof MVCMgr.inputCacheProxy>(model: Model): Model {
  const next = new (model.constructor as new () => Model)()
  MVCMgr.facade.registerProxy(next)
  return next
}
