import { sample } from '../sample'

/** Boxes are the first thing that low credit costs, grades the next. */
export default sample('credit', [{ scoreMax: 100, scoreLimitMatch: 60, scoreLimitDrop: 70, costLmt: [1, 3, 5], cost: [2, 5, 10] }])
