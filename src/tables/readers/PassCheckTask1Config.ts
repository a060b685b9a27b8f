import { PassCheckTaskConfig } from '#tables/readers/PassCheckTaskConfig'
import { registerTable } from '#tables/registry'

/** The second set of weekly tasks, for seasons that name it. */
export class PassCheckTask1Config extends PassCheckTaskConfig {
  declare static readonly inst: PassCheckTask1Config
}

registerTable('pass_check_task_1', PassCheckTask1Config)
