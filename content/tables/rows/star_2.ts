import { ladder } from '../ladder'
import { sample } from '../sample'

// Screens show how much of a grade is done, so the last one has an end, too.
const levels = ladder(['云起', '青铜', '白银', '黄金', '玄玉', '明珠', '宗师'], 5, 100)

export default sample('star_2', levels)

/** The level that begins with that star. The free mode shows its players no stars, so all that asks for some names the level. */
export function freeLevelFrom(stars: number): string {
  const level = levels.find(({ rang }) => rang?.[0] === stars)
  if (!level?.name) throw new Error(`no level of the free mode begins with star ${stars}`)
  return level.name
}
