/** What the cards of members are made of: a figure before the moon, and a foot that is lit when the member is ready. */
import type { Box, Place } from '../kit/index'
import { column, drawing, face, icon, row, text, theme } from '../kit/index'
import { cloud, roofPath, seededRandom } from '../kit/scenery'
import { box, clipped, disc, path, softDisc } from '../kit/svg'

const { brass, lamp, night } = theme
/** Width of a panel's line, and the radius inside it. */
const EDGE = 2
const INNER = theme.radius.panel - EDGE

/** Rounded at the corners that touch a card's. */
function cut(w: number, h: number, inside: string, top: number, bottom: number): string {
  const d = `M0 ${top}A${top} ${top} 0 0 1 ${top} 0H${w - top}A${top} ${top} 0 0 1 ${w} ${top}V${h - bottom}A${bottom} ${bottom} 0 0 1 ${w - bottom} ${h}H${bottom}A${bottom} ${bottom} 0 0 1 0 ${h - bottom}Z`
  return clipped('cut', d, inside)
}

/** Their shape is made for houses of that width. */
const HOUSE = 300

/** A row of roofs with their eaves at `y`; some houses have a second storey. */
export function roofs(seed: number, from: number, to: number, y: number, size: number, fill: string): string {
  const roll = seededRandom(seed)
  const roof = (x: number, eaves: number, w: number) =>
    `<g transform="translate(${x.toFixed(1)} ${eaves.toFixed(1)}) scale(${(w / HOUSE).toFixed(3)})">${path(roofPath(HOUSE, 62), fill)}</g>`
  let drawn = box(from - size, y + size * 0.12, to - from + 2 * size, 300, 0, fill)
  for (let x = from; x < to; ) {
    const w = size * (1 + roll() * 0.6)
    if (roll() < 0.4) drawn += box(x - w * 0.22, y - w * 0.36, w * 0.44, w * 0.36, 0, fill) + roof(x, y - w * 0.32, w * 0.68)
    drawn += roof(x, y, w) + box(x - w * 0.34, y, w * 0.68, 60, 0, fill)
    x += w * 1.04
  }
  return drawn
}

/** Moon and roofs over the colour of a skin; darker above, where the name stands. */
export function stageOfCard(w: number, h: number): Box {
  const [inner, middle] = [w - 2 * EDGE, w / 2 - EDGE]
  const shade = `<linearGradient id="top" x2="0" y2="1"><stop stop-color="${night[1]}" stop-opacity="0.72"/><stop offset="1" stop-color="${night[1]}" stop-opacity="0"/></linearGradient><rect width="${inner}" height="130" fill="url(#top)"/>`
  const moon = disc(middle, 172, 92, '#DCE6FF', { alpha: 0.15 }) + disc(middle, 172, 104, 'none', { line: '#DCE6FF', width: 1.5, lineAlpha: 0.28 })
  const town = `<g opacity="0.6">${roofs(3, -10, w + 40, h - 44, 70, '#1A2148')}</g><g opacity="0.85">${roofs(8, 0, w + 40, h - 16, 84, '#10172F')}</g>`
  const drawn = cut(inner, h - EDGE, shade + moon + town, INNER, 0)
  return face(drawing(inner, h - EDGE, drawn, { name: `card.stage.${w}`, painted: true }), { x: EDGE, y: EDGE, touch: false })
}

/** Over a figure whose lamp is out. */
export function dusk(w: number, h: number, show: Place['show']): Box {
  const size = { w: w - 2 * EDGE, h: h - EDGE }
  const drawn = cut(size.w, size.h, box(0, 0, size.w, size.h, 0, '#141C40', { alpha: 0.62 }), INNER, 0)
  return face(drawing(size.w, size.h, drawn, { name: `card.dusk.${w}` }), { x: EDGE, y: EDGE, touch: false, show })
}

/** The lower part of a card, for words; a thin line parts it from the figure. */
export function plateOfCard(w: number, y: number, h: number): Box {
  const size = { w: w - 2 * EDGE, h: h - y - EDGE }
  const drawn = cut(size.w, size.h, box(0, 0, size.w, size.h, 0, `#1B2450 > ${night[2]}`) + box(0, 0, size.w, 1.5, 0, brass[2], { alpha: 0.6 }), 0, INNER)
  return face(drawing(size.w, size.h, drawn, { name: `card.plate.${w}` }), { x: EDGE, y, touch: false })
}

const WARM = '#6A451F > #3C2613'
const COLD = `#161E42 > ${night[2]}`

interface State {
  words: string
  sign: string
  lit: boolean
  show: Place['show']
}

const STATES: State[] = [
  { words: '房主', sign: 'owner', lit: true, show: { owner: 1, offLineC: 0 } },
  { words: '已点灯', sign: 'ready', lit: true, show: { prepare: 1, offLineC: 0 } },
  { words: '未点灯', sign: 'ready', lit: false, show: { owner: 0, prepare: 0, offLineC: 0 } },
  { words: '房主离线', sign: 'offline', lit: false, show: { offLineC: 1 } },
  { words: '离线', sign: 'offline', lit: false, show: { offLineC: 2 } },
]

/** The member's state along the lower edge of a card. */
export function footOfCard(w: number, h: number, y: number): Box[] {
  const size = { w: w - 2 * EDGE, h: h - y - EDGE }
  return STATES.flatMap(({ words, sign, lit, show }) => {
    const ground = cut(size.w, size.h, box(0, 0, size.w, size.h, 0, lit ? WARM : COLD), 0, INNER)
    return [
      face(drawing(size.w, size.h, ground, { name: `card.foot.${lit}.${w}` }), { x: EDGE, y, touch: false, show }),
      row({ at: 'bottom', y: -EDGE - (size.h - 28) / 2, gap: 8, show }, ...stateWords(words, sign, lit, 24)),
    ]
  })
}

/** The same at the right end of a low card. */
export function endOfCard(w: number, h: number, x: number): Box[] {
  const size = { w: w - x - EDGE, h: h - 2 * EDGE }
  return STATES.flatMap(({ words, sign, lit, show }) => {
    const line = box(0, 0, 1.5, size.h, 0, brass[2], { alpha: 0.6 })
    const ground = `<g transform="translate(${size.w}) scale(-1 1)">${side(size.w, size.h, box(0, 0, size.w, size.h, 0, lit ? WARM : COLD))}</g>${line}`
    return [
      face(drawing(size.w, size.h, ground, { name: `card.end.${lit}.${w}` }), { x, y: EDGE, touch: false, show }),
      column({ x, y: EDGE + 16, w: size.w, gap: 6, show }, ...stateWords(words, sign, lit, 40)),
    ]
  })
}

function stateWords(words: string, sign: string, lit: boolean, size: number): Box[] {
  return [icon(sign, size, lit ? lamp[1] : 'off'), text('', words, { style: 'label', color: lit ? lamp[0] : 'dim' })]
}

/** Rounded at the left. */
function side(w: number, h: number, inside: string): string {
  return clipped('cut', `M${INNER} 0H${w}V${h}H${INNER}A${INNER} ${INNER} 0 0 1 0 ${h - INNER}V${INNER}A${INNER} ${INNER} 0 0 1 ${INNER} 0Z`, inside)
}

/** A lamp that nobody has lit yet, on its string; in the open sky the string has no upper end. */
export function hangingLamp(place: Place, isOutside = false): Box {
  const [w, h] = [132, 256]
  const middle = w / 2
  const paper = 'M36 122C-10 134 -10 214 36 226H96C142 214 142 134 96 122Z'
  const ribs = 'M50 122C30 146 30 202 50 226M82 122C102 146 102 202 82 226'
  const drawn = [
    `<g transform="rotate(180 ${middle} 58)">${box(middle - 0.75, 0, 1.5, 116, 0, isOutside ? `${brass[2]} > clear` : brass[2], { alpha: 0.7 })}</g>`,
    path(paper, `${night[3]} > ${night[1]}`, { line: brass[1], width: 2, alpha: 0.7, lineAlpha: 0.8 }),
    path(ribs, 'none', { line: brass[1], width: 1.2, lineAlpha: 0.3 }),
    box(30, 114, 72, 10, 5, `${brass[1]} > ${brass[2]}`),
    box(34, 222, 64, 10, 5, `${brass[1]} > ${brass[2]}`),
    box(middle - 1.5, 232, 3, 20, 1.5, theme.seal[1]),
  ]
  return face(drawing(w, h, drawn.join(''), { name: `lamp.hanging.${isOutside}` }), place)
}

/** The full moon above the roofs, for a room of two. Wider than any window. */
export function moonlitTown(place: Place): Box {
  const [w, h, x, y] = [1600, 470, 800, 262]
  const crater = (dx: number, dy: number, r: number) => disc(x + dx, y + dy, r, '#9FB1DE', { alpha: 0.28 })
  const drawn = [
    softDisc(x, y, 420, 330, '#8FA7F8', 0.34),
    disc(x, y, 205, 'none', { line: '#DCE6FF', width: 2, lineAlpha: 0.3 }),
    disc(x, y, 176, '#EEF3FF > #AFC0EA'),
    crater(-70, -48, 30),
    crater(78, -56, 18),
    crater(54, 58, 44),
    cloud(x - 176, y + 40, 0.8, 0.5, '#6F83BD'),
    cloud(x + 70, y + 92, 0.8, 0.45, '#6F83BD'),
    cloud(x - 550, y - 100, 0.9, 0.14),
    cloud(x + 400, y - 90, 0.9, 0.14),
    roofs(11, -40, w + 60, 398, 130, '#2C3A72'),
    roofs(5, 0, w + 60, 436, 110, '#1A2350'),
  ]
  const fade = `<linearGradient id="fade" x2="0" y2="1"><stop offset="0.88" stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient><mask id="soft"><rect width="${w}" height="${h}" fill="url(#fade)"/></mask>`
  return face(drawing(w, h, `${fade}<g mask="url(#soft)">${drawn.join('')}</g>`, { name: 'moonlit', painted: true }), {
    ...place,
    at: 'center',
    y: h / 2 - 360,
    touch: false,
  })
}
