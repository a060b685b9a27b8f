/*
 * Passes on the `guide` rows, which are written with the tutorials.
 */
import { guide } from '#content/tutorials/tutorials'
import { sample } from '../sample'

export default sample('guide', guide)
