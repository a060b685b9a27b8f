/*
 * Passes on the special states that `gymCommentary` defines.
 */
import { specialStates } from '../gymCommentary'
import { sample } from '../sample'

export default sample('gymSpState', specialStates)
