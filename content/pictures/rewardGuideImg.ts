/** The pictures and names of the rewards that the guide lists. */

import { rowsOf } from '#content/tables/rowsOf'
import { lettering } from '#content/ui/kit/lettering'
import { sheet, sign } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

const ICON = 96

export default Object.fromEntries(
  rowsOf('rewardGuide').flatMap(({ icon, textIcon }) => [
    [icon, sign(icon, ICON)],
    [textIcon, sheet(200, 44, lettering(textIcon, 32, 100, 33, theme.lamp[1]))],
  ]),
)
