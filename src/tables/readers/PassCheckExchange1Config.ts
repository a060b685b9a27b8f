import { PassCheckExchangeConfig } from '#tables/readers/PassCheckExchangeConfig'
import { registerTable } from '#tables/registry'

/** The second set of goods, for seasons that name it. */
export class PassCheckExchange1Config extends PassCheckExchangeConfig {
  declare static readonly inst: PassCheckExchange1Config
}

registerTable('pass_check_exchange_1', PassCheckExchange1Config)
