/** The pictures and names of the rewards that the guide lists. */

import { drawBust } from '#content/skinLooks'
import { rowsOf } from '#content/tables/rowsOf'
import { lettering } from '#content/ui/kit/lettering'
import { sheet, sign } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

const ICON = 96
const BUST = 147
/** Sparks beside a head glow beyond the square that the bust fills. */
const BESIDE = 12

const bust = (skinId: number) => sheet(BUST + 2 * BESIDE, BUST, `<g transform="translate(${BESIDE})">${drawBust(skinId, BUST)}</g>`)

export default Object.fromEntries(
  rowsOf('rewardGuide').flatMap(({ icon, textIcon }) => [
    [icon, icon.startsWith('skin') ? bust(Number(icon.slice(4))) : sign(icon, ICON)],
    [textIcon, sheet(200, 44, lettering(textIcon, 32, 100, 33, theme.lamp[1]))],
  ]),
)
