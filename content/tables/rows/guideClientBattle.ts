/*
 * Takes its rows from the tutorials' `answers`, unchanged.
 */
import { answers } from '#content/tutorials/answers'
import { sample } from '../sample'

export default sample('guideClientBattle', answers)
