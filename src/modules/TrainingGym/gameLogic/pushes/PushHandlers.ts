import type { BattlePushes, PushName } from '#battle/define/pushes'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'

/** Handlers of the recorded pushes. A push without a handler has no effect on the gym's map. */
export type PushHandlers = { [Name in PushName]?: (gym: TrainingControler, body: BattlePushes[Name]) => void }

/** The `code` of a push that reports a refusal. */
export const REFUSED = 1
