import type { BattlePushes, PushName } from '#battle/define/pushes'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'

/** What recorded pushes do to the replay. A push without a handler shows nothing on the gym's map. */
export type PushHandlers = { [Name in PushName]?: (gym: TrainingControler, body: BattlePushes[Name]) => void }

/** `code` of a push that tells of a refusal. */
export const REFUSED = 1
