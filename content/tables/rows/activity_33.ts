import { sample } from '../sample'

/** For each band: its first and last place, counted from 0, the reward of the last place, and what each place above that adds. */
const BANDS = [
  [0, 0, 1000, 0],
  [1, 1, 700, 0],
  [2, 2, 500, 0],
  [3, 9, 200, 20],
  [10, 49, 60, 2],
]

export default sample(
  'activity_33',
  ['human', 'ghost'].flatMap((camp) => [
    { id: `${camp}_rankArr`, list: BANDS.map(([first, last]) => [first, last]) },
    { id: `${camp}_base`, list: BANDS.map(([, , base]) => base) },
    { id: `${camp}_coef`, list: BANDS.map(([, , , coef]) => coef) },
  ]),
)
