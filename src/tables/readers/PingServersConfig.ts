/*
 * Registers the `pingServers` table with a row class that adds nothing to the columns from
 * `rowOf`, and a config that relies on `BaseConfig` alone.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Comes with the tables; nothing reads it. */
export class PingServersTypeData extends rowOf<'pingServers'>() {}

export class PingServersConfig extends BaseConfig<PingServersTypeData> {
  declare static readonly inst: PingServersConfig
  protected readonly typeDataClass = PingServersTypeData
}

registerTable('pingServers', PingServersConfig)
