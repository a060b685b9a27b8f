import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** What the client hides or allows on a distribution channel; `id` is the channel's raw product id. */
export class ChannelShieldTypeData extends rowOf<'channelShield'>() {
  activity!: number[] | null
  title!: number[] | null
}

export class ChannelShieldConfig extends BaseConfig<ChannelShieldTypeData> {
  declare static readonly inst: ChannelShieldConfig
  protected readonly typeDataClass = ChannelShieldTypeData
}

registerTable('channelShield', ChannelShieldConfig)
