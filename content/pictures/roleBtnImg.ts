/** The rows of role lists: portrait and name in one picture, by the role's first skin. */
import { drawPortrait } from '#content/skinLooks'
import { rowsOf } from '#content/tables/rowsOf'
import { lettering } from '#content/ui/kit/lettering'
import { rounded, sheet } from '#content/ui/kit/signs'
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

/**
 * Draws one strip for each role that is shown, with its first skin's portrait, a brass edge over
 * that and the name beside it, and files the strip under that skin's id.
 */
const SIZE = 72
const NAME = 26

function rowPicture(skinId: number, name: string) {
  const portrait = rounded(SIZE, 13, drawPortrait(skinId, SIZE))
  const edge = box(0, 0, SIZE, SIZE, 13, 'none', { line: `${theme.brass[1]} > ${theme.brass[3]}`, width: 3 })
  // Lettering is placed by its middle, so half the name's width is added: three characters give 72
  // + 14 + 39 = 125, and the name starts at 86 whatever its length.
  return sheet(176, SIZE, portrait + edge + lettering(name, NAME, SIZE + 14 + (NAME * name.length) / 2, 29, theme.words.main))
}

const shown = rowsOf('role').filter((role) => role.isShow)

export default Object.fromEntries(shown.map(({ name, skinList: [first] }) => [first, rowPicture(first, name)]))
