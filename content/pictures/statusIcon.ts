/** Statuses: whatever the rows name as their `icon`, on a dark disc, and the ring that shows the time left. */
import { rowsOf } from '#content/tables/rowsOf'
import { sheet, sign } from '#content/ui/kit/signs'
import { disc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const SIZE = 40
const R = SIZE / 2
const RING = 3.5
const SIGN = 24

function badge(icon: string) {
  const inset = (SIZE - SIGN) / 2
  const ground = disc(R, R, R, theme.night[1], { line: theme.night[5], width: RING, alpha: 0.9 })
  return sheet(SIZE, SIZE, `${ground}<g transform="translate(${inset} ${inset})">${sign(icon, SIGN).svg}</g>`)
}

export default {
  mask: sheet(SIZE, SIZE, disc(R, R, R, 'none', { line: theme.lamp[1], width: RING })),
  ...Object.fromEntries(rowsOf('status').flatMap(({ icon }) => (icon ? [[icon, badge(icon)]] : []))),
}
