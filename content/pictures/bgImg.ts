/** What stands behind a figure on a card: night in the colour of the figure's paper, and a pool of light. */
import { skinLooks } from '#content/skinLooks'
import { sheet } from '#content/ui/kit/signs'
import { box, softDisc } from '#content/ui/kit/svg'
import { mix, theme } from '#content/ui/kit/theme'

const [W, H] = [246, 424]

/** Soft colours need few points. Packed with losses, they would show squares. */
const card = (paper: string, light: string) =>
  sheet(
    W,
    H,
    box(0, 0, W, H, 18, `${mix(paper, theme.night[2], 0.5)} > ${mix(paper, theme.night[1], 0.72)}`) +
      softDisc(W / 2, 170, 122, 160, light, 0.34) +
      softDisc(W / 2, 320, 110, 26, light, 0.4),
    0.5,
  )

const { ghost } = theme.camp
const humans = Object.entries(skinLooks).filter(([, { camp }]) => camp === 'hero')

export default {
  ghost: card(theme.night[4], ghost),
  ...Object.fromEntries(humans.map(([skin, { paper }]) => [skin, card(paper[2], paper[1])])),
}
