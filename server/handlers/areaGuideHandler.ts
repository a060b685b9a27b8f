/*
 * Builds the tutorial answers for `guide` from its two names.
 */
import { tutorialAnswers } from '#server/tutorials'

export const WispwoldArea = tutorialAnswers('guide', ['guide', 'guide2'])
