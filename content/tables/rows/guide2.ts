/*
 * Passes on the `guide2` rows as the tutorials define them.
 */
import { guide2 } from '#content/tutorials/tutorials'
import { sample } from '../sample'

export default sample('guide2', guide2)
