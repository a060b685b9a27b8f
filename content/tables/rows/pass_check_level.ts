/*
 * Builds the levels of the first pass from its showcase.
 */
import { FIRST_SHOWCASE, passLevels } from '../passLevels'

export default passLevels('pass_check_level', FIRST_SHOWCASE, 1000, 4)
