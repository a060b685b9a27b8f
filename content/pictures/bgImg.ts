/** What stands behind a figure on a card: night, and a pool of its camp's light. */
import { painting } from '#content/ui/kit/signs'
import { box, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const [W, H] = [246, 424]

const card = (light: string) =>
  painting(
    W,
    H,
    box(0, 0, W, H, 18, `${theme.night[3]} > ${theme.night[1]}`) + softDisc(W / 2, 170, 122, 160, light, 0.4) + softDisc(W / 2, 320, 110, 26, light, 0.5),
    1,
  )

export default { lamp: card(theme.lamp[1]), ghost: card(theme.camp.ghost) }
