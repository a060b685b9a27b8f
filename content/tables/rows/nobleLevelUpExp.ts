/*
 * Sets the points and the weekly bonus of noble levels 0 to 10. Level 3 has 300 points and brings
 * 600 money and 30 smoney, while level 0 has no bonus.
 */
import { sample } from '../sample'

const POINTS = [0, 10, 100, 300, 600, 1000, 2000, 4000, 8000, 15_000, 30_000]

export default sample(
  'nobleLevelUpExp',
  POINTS.map((levelUpExp, level) => ({ level, levelUpExp, weekBonus: level > 0 ? { money: 200 * level, smoney: 10 * level } : undefined })),
)
