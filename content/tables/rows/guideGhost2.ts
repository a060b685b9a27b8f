/*
 * Passes on the `guideGhost2` rows as the tutorials define them.
 */
import { guideGhost2 } from '#content/tutorials/tutorials'
import { sample } from '../sample'

export default sample('guideGhost2', guideGhost2)
