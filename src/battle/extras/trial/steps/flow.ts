/** The steps that keep the list waiting. */
import type { StepAction } from '#battle/extras/trial/TrialStep'
import { WAITS } from '#battle/extras/trial/TrialStep'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'

function waiting(start: StepAction): StepAction {
  return (step, context) => {
    start(step, context)
    return WAITS
  }
}

export const flowSteps = {
  WAIT_MVC_NOTICE: ({ noticeList }) => (GlobalValue.gameStart && noticeList?.includes(MainNotes.BATTLE_ALL_START) ? undefined : WAITS),
  PAUSE_GUIDE: () => WAITS,
  SETTIMEOUT: waiting(({ delayTime }, { endLater }) => endLater(delayTime)),
  PLAY_STORY: waiting((_, { stage, row }) => stage.playStory(row)),
  PLAY_MOVIE: waiting(({ resName = '' }, { stage, row }) => stage.playMovie(row, resName)),
  TRIAL_BEGIN: waiting((_, { stage, row }) => stage.begin(row)),
} satisfies Record<string, StepAction>
