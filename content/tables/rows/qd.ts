import { sample } from '../sample'

/** "-1" answers for every channel without numbers of its own. */
export default sample('qd', [{ __id: '-1', qq: '100200300', qq1: '100200301' }])
