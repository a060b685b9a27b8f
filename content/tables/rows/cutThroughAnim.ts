import { sample } from '../sample'

/**
 * Seconds: on the whole map, down to the player, before the first goal, on it; over to the opponent, before the second goal,
 * on it; behind the curtain, until the start sign; behind the curtain when there is no flight; on the start sign.
 */
const STEPS = [0.6, 1.2, 0.2, 1.4, 1, 0.2, 1.4, 0.6, 0.4, 0.6, 1]

export default sample(
  'cutThroughAnim',
  STEPS.map((time, i) => ({ id: i + 1, time })),
)
