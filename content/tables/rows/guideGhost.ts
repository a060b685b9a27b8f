/*
 * Passes on the `guideGhost` rows, which are written with the tutorials.
 */
import { guideGhost } from '#content/tutorials/tutorials'
import { sample } from '../sample'

export default sample('guideGhost', guideGhost)
