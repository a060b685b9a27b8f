/*
 * Importing this module registers a reader for 'loginNotice' that adds no fields or lookups to
 * what `rowOf` and `BaseConfig` give it.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Comes with the tables; nothing reads it. */
export class LoginNoticeTypeData extends rowOf<'loginNotice'>() {}

export class LoginNoticeConfig extends BaseConfig<LoginNoticeTypeData> {
  declare static readonly inst: LoginNoticeConfig
  protected readonly typeDataClass = LoginNoticeTypeData
}

registerTable('loginNotice', LoginNoticeConfig)
