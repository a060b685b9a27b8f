/*
 * Builds the levels of the second pass from its showcase.
 */
import { passLevels, SECOND_SHOWCASE } from '../passLevels'

export default passLevels('pass_check_level_1', SECOND_SHOWCASE, 1200, 5)
