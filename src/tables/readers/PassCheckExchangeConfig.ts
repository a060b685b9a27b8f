import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Goods for the tickets of the season pass. */
export class PassCheckExchangeTypeData extends rowOf<'pass_check_exchange'>() {
  /** How many can be taken in a season; 0: no limit. */
  exchangeLimitAmount!: number

  /** 1: sold out, and therefore listed last. */
  get limitOrderId(): number {
    const taken = GlobalValue.userInfo.passCheck.exchangeLimit?.[this.id] ?? 0
    return this.exchangeLimitAmount > 0 && taken >= this.exchangeLimitAmount ? 1 : 0
  }
}

export class PassCheckExchangeConfig extends BaseConfig<PassCheckExchangeTypeData> {
  declare static readonly inst: PassCheckExchangeConfig
  protected readonly typeDataClass = PassCheckExchangeTypeData
}

registerTable('pass_check_exchange', PassCheckExchangeConfig)
