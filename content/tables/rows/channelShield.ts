import { sample } from '../sample'

/** The plain browser build hides nothing. */
export default sample('channelShield', [{ id: '-1' }])
