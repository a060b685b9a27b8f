import { sample } from '../sample'

export default sample('shopBF', [{ id: 'config', misc: { refreshTime: ['12:00', '20:00'], refreshAmount: 10, daySpcCnt: 5 } }])
