import { PassCheckLevelConfig } from '#tables/readers/PassCheckLevelConfig'
import { registerTable } from '#tables/registry'

/** The second set of levels, for seasons that name it. */
export class PassCheckLevel1Config extends PassCheckLevelConfig {
  declare static readonly inst: PassCheckLevel1Config
}

registerTable('pass_check_level_1', PassCheckLevel1Config)
