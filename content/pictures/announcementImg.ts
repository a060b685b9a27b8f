/** Pictures that the server's announcements name. */
import { skinLooks } from '#content/skinLooks'
import type { Picture } from '#content/ui/kit/Book'
import { drawFigure } from '#content/ui/kit/figures'
import { cloud } from '#content/ui/kit/scenery'
import { painting } from '#content/ui/kit/signs'
import { box, disc, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const [W, H] = [340, 512]

const lanternFair = [
  box(0, 0, W, H, 14, `${theme.night[1]} > ${theme.night[4]}`),
  softDisc(240, 100, 96, 96, '#9DB4EE', 0.5),
  disc(240, 100, 46, '#FDFBEF > #D5DDF2'),
  cloud(50, 120, 0.7, 0.16),
  softDisc(170, 456, 150, 44, theme.lamp[1], 0.4),
  `<g transform="translate(146 456) scale(0.95)">${drawFigure(skinLooks[10_102])}</g>`,
]

export default { lanternFair: painting(W, H, lanternFair.join(''), 1) } satisfies Record<string, Picture>
