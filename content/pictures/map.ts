/** The town's plan as one picture, for the training gym, and the fog over the plan on the minimap. */
import { rounded, sheet } from '#content/ui/kit/signs'
import { PLAN, plan } from '#content/ui/map'

const SIZE = 592

export default {
  townPlan: sheet(SIZE, SIZE, rounded(SIZE, 18, `<g transform="scale(${SIZE / PLAN})">${plan.join('')}</g>`), 1),
  zhezao: sheet(PLAN, PLAN, `<rect width="${PLAN}" height="${PLAN}" fill="#101736"/>`, 1),
}
