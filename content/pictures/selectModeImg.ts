/** The large picture of each mode: roofs under a moon, and those who play it. */
import { modeLooks } from '../modeLooks'
import { skinLooks } from '../skinLooks'
import { drawFigure } from '../ui/kit/figures'
import { cloud, plainHouse, seededRandom } from '../ui/kit/scenery'
import { painting } from '../ui/kit/signs'
import { box, disc, softDisc } from '../ui/kit/svg'
import { accents, mix, theme } from '../ui/kit/theme'

/** As large as the widest and the highest screen shows; others cut it at the left and at the top. */
const [W, H] = [1264, 604]
/**
 * Measured from the right and lower edges, which stay when a screen cuts the picture, so the moon
 * keeps its distance from the visible corner.
 */
const MOON = { x: W - 264, y: H - 194, r: 138 }

const CLOUDS = [
  [W - 544, H - 334, 0.8],
  [W - 330, H - 520, 1],
  [W - 1120, H - 470, 0.9],
]

/**
 * Draws one row of houses from left to right, running 40 past the right edge. Each house takes its
 * width, its height and then the step to the next from `roll`, so changing the order or number of
 * rolls changes all roofs after it.
 */
function roofs(roll: () => number, lift: number, fill: string): string {
  let drawn = ''
  for (let x = roll() * 60; x < W + 40; x += 130 + roll() * 50) {
    const width = 130 + roll() * 70
    drawn += plainHouse(x, H - lift - roll() * 26, width, H, fill)
  }
  return drawn
}

function chart(id: number) {
  const { skins, accent: name } = modeLooks[id]
  const accent = accents[name]
  const light = mix(accent, '#FFFFFF', 0.6)
  const dark = (part: number) => mix(accent, theme.night[1], part)
  const roll = seededRandom(id)
  // Figures stand 160 apart, centred a little left of the moon: three of them come to x 810, 970
  // and 1130, and a single one to 970.
  const figures = skins.map((skin, i) => {
    return `<g transform="translate(${MOON.x - 30 + (i - (skins.length - 1) / 2) * 160} ${H - 20}) scale(0.8)">${drawFigure(skinLooks[skin])}</g>`
  })
  // Listed from back to front, since later shapes cover earlier ones. The two rows of roofs share
  // one `roll`, so the lower row continues the sequence instead of repeating the upper one.
  const scene = [
    box(0, 0, W, H, 0, `${dark(0.88)} > ${dark(0.62)}`),
    softDisc(MOON.x, MOON.y, 2 * MOON.r, 1.4 * MOON.r, accent, 0.45),
    disc(MOON.x, MOON.y, MOON.r, `${light} > ${accent}`, { alpha: 0.3 }),
    ...CLOUDS.map(([x, y, size]) => cloud(x, y, size, 0.12, light)),
    roofs(roll, 70, dark(0.76)),
    roofs(roll, 20, dark(0.9)),
    ...figures,
  ]
  return painting(W, H, scene.join(''), 1)
}

export default Object.fromEntries(Object.keys(modeLooks).map((id) => [`chartImg${id}`, chart(Number(id))]))
