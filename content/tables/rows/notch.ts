/*
 * Gives the notch height of a single device model.
 */
import { sample } from '../sample'

export default sample('notch', [{ model: 'SAMPLE-NOTCH', height: 80 }])
