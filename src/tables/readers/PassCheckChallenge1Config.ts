import { PassCheckChallengeConfig } from '#tables/readers/PassCheckChallengeConfig'
import { registerTable } from '#tables/registry'

/** The second set of challenges, for seasons that name it. */
export class PassCheckChallenge1Config extends PassCheckChallengeConfig {
  declare static readonly inst: PassCheckChallenge1Config
}

registerTable('pass_check_challenge_task_1', PassCheckChallenge1Config)
