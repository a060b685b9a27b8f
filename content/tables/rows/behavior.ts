import { sample } from '../sample'

export default sample('behavior', [{ __id: 1902, type: 1, track: 0 }])
