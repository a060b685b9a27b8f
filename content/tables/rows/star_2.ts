import { ladder } from '../ladder'
import { sample } from '../sample'

const BEGINNERS = '云起'
/** Beginners rise quickly: instead of three steps, their grade has five levels, with the first and last star of each. */
const BEGINNERS_STARS = [
  [0, 1],
  [2, 4],
  [5, 6],
  [7, 9],
  [10, 14],
]

// Screens show how much of a grade is done, so the last one has an end, too.
const steps = ladder([BEGINNERS, '青铜', '白银', '黄金', '玄玉', '明珠', '宗师'], 5, 100)
const levels = [
  ...BEGINNERS_STARS.map((rang, i) => ({ ...steps[0], subID: i + 1, name: `${BEGINNERS}${i + 1}`, rang })),
  ...steps.filter(({ bigName }) => bigName !== BEGINNERS),
].map((level, i) => ({ ...level, id: i + 1 }))

export default sample('star_2', levels)

/** The level that begins with that star. The free mode shows its players no stars, so all that asks for some names the level. */
export function freeLevelFrom(stars: number): string {
  const level = levels.find(({ rang }) => rang?.[0] === stars)
  if (!level?.name) throw new Error(`no level of the free mode begins with star ${stars}`)
  return level.name
}
