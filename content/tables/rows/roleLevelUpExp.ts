/*
 * Level 1 needs 100, each further one 50 more, up to 2500 at level 49; the top level has 0.
 */
import { sample } from '../sample'

const TOP = 50

export default sample(
  'roleLevelUpExp',
  Array.from({ length: TOP }, (_, i) => ({ level: i + 1, levelUpExp: i + 1 < TOP ? 100 + 50 * i : 0 })),
)
