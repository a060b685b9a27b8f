import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A task for a whole season of the pass; "{num}" in `desc` stands for the progress. */
export class PassCheckChallengeTypeData extends rowOf<'pass_check_challenge_task'>() {}

export class PassCheckChallengeConfig extends BaseConfig<PassCheckChallengeTypeData> {
  declare static readonly inst: PassCheckChallengeConfig
  protected readonly typeDataClass = PassCheckChallengeTypeData
}

registerTable('pass_check_challenge_task', PassCheckChallengeConfig)
