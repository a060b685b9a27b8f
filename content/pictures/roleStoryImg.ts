/** A story's picture under its role's id, and with "_t" the small portrait on the story button. */

import { drawBust, skinLooks } from '#content/skinLooks'
import { rowsOf } from '#content/tables/rowsOf'
import { drawFigure } from '#content/ui/kit/figures'
import { cloud, roofPath } from '#content/ui/kit/scenery'
import { painting, rounded, sheet } from '#content/ui/kit/signs'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

/**
 * Paints a night street with the role's figure for each role in the story table, and cuts a round
 * portrait of the same skin for the button. Both pictures take the role's skin number 1, so that
 * skin needs an entry among the looks.
 */
const [W, H] = [440, 480]

function scene(skinId: number) {
  const sky = box(0, 0, W, H, 18, '#0A1026 > #26305E', { line: `${theme.brass[1]} > ${theme.brass[3]}`, width: 2 })
  const moon = softDisc(330, 110, 105, 105, '#9DB4EE', 0.5) + disc(330, 110, 40, '#FDFBEF > #D5DDF2') + cloud(250, 130, 0.7, 0.2) + cloud(30, 70, 0.6, 0.12)
  // The origin is the middle of the eaves, with the walls hanging 60 below. The walls take 0.64 of
  // the roof's width, so the roof juts out on both sides.
  const house = (x: number, w: number) =>
    `<g transform="translate(${x} 330)">${box(-w * 0.32, 0, w * 0.64, 60, 0, '#19214A')}${path(roofPath(w, 44), '#141C3E')}</g>`
  const street = house(104, 190) + house(346, 170) + box(2, 390, W - 4, 74, 0, '#141C3E > clear') + softDisc(196, 436, 180, 38, theme.lamp[1], 0.42)
  return painting(W, H, `${sky}${moon}${street}<g transform="translate(196 436)">${drawFigure(skinLooks[skinId])}</g>`)
}

/**
 * A role can have several rows in the table; the set keeps it from being painted once for each.
 */
const roles = [...new Set(rowsOf('roleStory').map(({ roleId }) => roleId))]

export default Object.fromEntries(
  roles.flatMap((id) => [
    [id, scene(id * 100 + 1)],
    [`${id}_t`, sheet(28, 28, rounded(28, 14, box(0, 0, 28, 28, 0, theme.night[1]) + drawBust(id * 100 + 1, 28)))],
  ]),
)
