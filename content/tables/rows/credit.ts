import { sample } from '../sample'

export default sample('credit', [{ scoreMax: 100, scoreLimitMatch: 60, scoreLimitDrop: 50, costLmt: [1, 3, 5], cost: [2, 5, 10] }])
