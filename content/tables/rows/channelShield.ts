import { sample } from '../sample'

/** The plain browser build hides no activity. */
export default sample('channelShield', [{ id: '-1' }])
