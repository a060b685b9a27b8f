/** The season's best rewards side by side. The pass lays cells over them, for their tips. */
import { SHOWCASE } from '#content/tables/rows/pass_check_level'
import { iconWithShade } from '#content/ui/kit/iconArt'
import { sheet } from '#content/ui/kit/signs'
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

export const CHART = { cell: 76, pitch: 84, w: 328 }

const cells = SHOWCASE.map(({ sign }, i) => {
  const x = i * CHART.pitch
  return box(x + 2, 2, CHART.cell - 4, CHART.cell - 4, 10, '#2A2440 > #6B4A2E', { line: theme.lamp[2], width: 3 }) + iconWithShade(sign, x + 14, 14, 48)
})
const chart = sheet(CHART.w, CHART.cell, cells.join(''))

export default { seasonChart: chart, exchImg: chart }
