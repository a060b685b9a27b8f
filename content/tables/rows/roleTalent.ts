import { sample } from '../sample'

/** Empty: a role with talents gets a red dot for them, but no button leads to their page. */
export default sample('roleTalent', [])
