/** Steps that end later. */
import type { StepAction } from '#battle/extras/trial/TrialStep'
import { WAITS } from '#battle/extras/trial/TrialStep'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'

/**
 * Runs `start` at once, drops whatever it returns and reports WAITS in its place, so short arrow
 * functions can be wrapped whatever their result.
 */
function waiting(start: StepAction): StepAction {
  return (step, context) => {
    start(step, context)
    return WAITS
  }
}

export const flowSteps = {
  // Once the game has started, a step that lists BATTLE_ALL_START doesn't wait, even if it lists
  // other notices too; otherwise it could wait for a start that is already past.
  WAIT_MVC_NOTICE: ({ noticeList }) => (GlobalValue.gameStart && noticeList?.includes(MainNotes.BATTLE_ALL_START) ? undefined : WAITS),
  PAUSE_GUIDE: () => WAITS,
  SETTIMEOUT: waiting(({ delayTime }, { endLater }) => endLater(delayTime)),
  PLAY_STORY: waiting((_, { screen, row }) => screen.playStory(row)),
  PLAY_MOVIE: waiting(({ resName = '' }, { screen, row }) => screen.playMovie(row, resName)),
  TRIAL_BEGIN: waiting((_, { screen, row }) => screen.begin(row)),
} satisfies Record<string, StepAction>
