import type { StepKind } from '#battle/define/ATGuideDefine'
import { controlSteps } from '#battle/extras/trial/steps/control'
import { flowSteps } from '#battle/extras/trial/steps/flow'
import { moveSteps } from '#battle/extras/trial/steps/moves'
import { screenSteps } from '#battle/extras/trial/steps/screen'
import { serverSteps } from '#battle/extras/trial/steps/server'
import type { StepAction } from '#battle/extras/trial/TrialStep'

/** Steps do nothing if their role or thing doesn't exist. */
const ACTIONS: Readonly<Record<StepKind, StepAction>> = { ...flowSteps, ...screenSteps, ...controlSteps, ...moveSteps, ...serverSteps }

/** These steps are still played when the rest of a trial is skipped. */
export const CLEAN_UP_KINDS: readonly string[] = ['REMOVE_UIPANLE_GUI', 'REMOVE_EFFECT', 'REMOVE_SCRIPT_LIST', 'STOP_MOVE_POINT'] satisfies StepKind[]

export function actionOf(kind: string): StepAction {
  if (!Object.hasOwn(ACTIONS, kind)) throw new Error(`a trial has no step of the kind "${kind}"`)
  return ACTIONS[kind as StepKind]
}
