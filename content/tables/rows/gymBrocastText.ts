/*
 * Passes on the lines of commentary that `gymCommentary` puts together.
 */
import { commentaryLines } from '../gymCommentary'
import { sample } from '../sample'

export default sample('gymBrocastText', commentaryLines)
