/*
 * Builds the tutorial answers for `guideG` from its two names.
 */
import { tutorialAnswers } from '#server/tutorials'

export const WispwoldArea = tutorialAnswers('guideG', ['guideGhost', 'guideGhost2'])
