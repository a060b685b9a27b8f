/** The large picture of each mode: roofs under a moon, and those who play it. */
import { modeLooks } from '../modeLooks'
import { skinLooks } from '../skinLooks'
import { accents, mix } from '../ui/kit/banner'
import { drawFigure } from '../ui/kit/figures'
import { cloud, dice, roofPath } from '../ui/kit/scenery'
import { painting } from '../ui/kit/signs'
import { box, disc, path, softDisc } from '../ui/kit/svg'
import { theme } from '../ui/kit/theme'

const [W, H] = [944, 364]
const MOON = { x: 690, y: 170, r: 138 }

function roofs(roll: () => number, lift: number, fill: string): string {
  let drawn = ''
  for (let x = roll() * 60; x < W + 40; x += 130 + roll() * 50) {
    const width = 130 + roll() * 70
    drawn += `<g transform="translate(${x} ${H - lift - roll() * 26})">${path(roofPath(width, width * 0.2), fill)}${box(-width * 0.32, 0, width * 0.64, H, 0, fill)}</g>`
  }
  return drawn
}

function chart(id: number) {
  const { skins, accent: name } = modeLooks[id]
  const accent = accents[name]
  const light = mix(accent, '#FFFFFF', 0.6)
  const dark = (part: number) => mix(accent, theme.night[1], part)
  const roll = dice(id)
  const figures = skins.map((skin, i) => {
    return `<g transform="translate(${MOON.x - 20 + (i - (skins.length - 1) / 2) * 160} ${H - 20}) scale(0.8)">${drawFigure(skinLooks[skin])}</g>`
  })
  const scene = [
    box(0, 0, W, H, 0, `${dark(0.88)} > ${dark(0.62)}`),
    softDisc(MOON.x, MOON.y, 2 * MOON.r, 1.4 * MOON.r, accent, 0.45),
    disc(MOON.x, MOON.y, MOON.r, `${light} > ${accent}`, { alpha: 0.3 }),
    cloud(400, 30, 0.8, 0.12, light),
    roofs(roll, 70, dark(0.76)),
    roofs(roll, 20, dark(0.9)),
    ...figures,
  ]
  const { radius, brass } = theme
  const edge = box(0, 0, W, H, radius.panel, 'none', { line: `${brass[1]} > ${brass[3]}`, width: 2, lineAlpha: 0.6 })
  return painting(
    W,
    H,
    `<clipPath id="cut"><rect width="${W}" height="${H}" rx="${radius.panel}"/></clipPath><g clip-path="url(#cut)">${scene.join('')}</g>${edge}`,
    1,
  )
}

export default Object.fromEntries(Object.keys(modeLooks).map((id) => [`chartImg${id}`, chart(Number(id))]))
