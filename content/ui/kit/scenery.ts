/** The town at night, behind every screen that has room for it: far things in one picture, houses at both edges of the window. */
import type { Picture } from './Book'
import { face, picture } from './pictures'
import type { Piece } from './Sheet'
import { plainFace } from './surfaces'
import { box, clipped, disc, path, softDisc, svg } from './svg'
import { theme } from './theme'
import type { Box } from './types'

const { lamp } = theme
/** The widest and the highest window whose picture is drawn; beyond it the sky goes on. */
const WIDTH = 1600
const HEIGHT = 960
/** Around the town. */
const NIGHT = '#0A1026'
const STREET = 540

/** The same numbers for the same seed. */
export function seededRandom(seed: number): () => number {
  let state = seed * 2654435761 + 1
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 3266489917) | 0
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32
  }
}

/** A curved roof, its ridge a little lifted at the ends; the origin is in the middle of the eaves. */
export function roofPath(w: number, h: number): string {
  const r = 0.3 * w
  const half = (side: 1 | -1) => (x: number, y: number) => `${(side * x).toFixed(1)} ${y.toFixed(1)}`
  const [left, right] = [half(-1), half(1)]
  const up = `M${left(w / 2, -12)}C${left(0.4 * w, -0.12 * h)} ${left(r + 0.05 * w, -0.55 * h)} ${left(r, -h)}L${left(r + 10, -h - 10)}Q${left(r, -h - 9)} ${left(r - 10, -h - 3)}`
  const down = `L${right(r - 10, -h - 3)}Q${right(r, -h - 9)} ${right(r + 10, -h - 10)}L${right(r, -h)}C${right(r + 0.05 * w, -0.55 * h)} ${right(0.4 * w, -0.12 * h)} ${right(w / 2, -12)}`
  return `${up}${down}Q${right(0.38 * w, 7)} ${right(0.2 * w, 7)}H${-0.2 * w}Q${left(0.38 * w, 7)} ${left(w / 2, -12)}Z`
}

/** A house of one colour, for rows of roofs: `w` is the width of its eaves, which are at `y`. Its wall is `wall` high. */
export function plainHouse(x: number, y: number, w: number, wall: number, fill: string): string {
  return `<g transform="translate(${x} ${y})">${path(roofPath(w, w * 0.2), fill)}${box(-w * 0.32, 0, w * 0.64, wall, 0, fill)}</g>`
}

function at(x: number, y: number, inside: string): string {
  return `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)})">${inside}</g>`
}

/** Paper behind a lattice, lit from inside. */
function windowPane(x: number, y: number, w: number, h: number, alpha: number, dark: string): string {
  const upper = h * 0.36
  const bars = [1, 2, 3].map((i) => box(x + (w * i) / 4 - 0.8, y, 1.6, upper, 0, dark)).join('')
  return `${box(x, y, w, h, 0, `${lamp[1]} > ${lamp[2]}`, { alpha })}${bars}${box(x, y + upper, w, 2, 0, dark)}${box(x + w / 2 - 0.9, y + upper, 1.8, h - upper, 0, dark)}`
}

interface House {
  x: number
  y: number
  w: number
  h: number
  storeys?: number
}

function house({ x, y, w, h, storeys = 1 }: House, roof: string, wall: string, lit: () => boolean, alpha: number): string {
  const parts: string[] = []
  for (let i = storeys - 1; i >= 0; i--) {
    const k = 0.72 ** i
    const base = y - i * (h + 26)
    const [room, floor] = [w * k * 0.62, i === 0 ? STREET - base : 34]
    parts.push(box(x - room / 2, base, room, floor, 0, wall))
    const panes = Math.max(1, Math.round(room / 62))
    for (let p = 0; p < panes; p++) {
      if (lit()) parts.push(windowPane(x - room / 2 + (room * (p + 0.5)) / panes - 15, base + 13, 30, Math.min(28, floor - 18), alpha, wall))
    }
    parts.push(at(x, base, path(roofPath(w * k, h), roof)))
  }
  return parts.join('')
}

export function cloud(x: number, y: number, scale: number, alpha: number, color = '#8FA3DE'): string {
  const pills = [
    [100, 0, 115],
    [27, 18, 180],
    [0, 36, 143],
  ]
  return at(x, y, pills.map(([left, top, w]) => box(left * scale, top * scale * 0.9, w * scale, 13, 6.5, color, { alpha })).join(''))
}

export interface Town {
  seed?: number
  /** Middle of the moon. */
  moon?: [x: number, y: number]
  /** Behind panels the moon would look like a part of them that has been cut off. */
  moonless?: boolean
  /** Warm light behind a title. */
  warmth?: [x: number, y: number, r: number]
  /** Where a figure stands. */
  pool?: [x: number, y: number, r: number]
  lanterns?: boolean
  /** Up to there no window is lit, because the words of tabs lie before them. */
  darkUntil?: number
}

/** A string of lamps across the street. */
function lanterns(): string {
  const height = (x: number) => 376 - 50 * ((x - 640) / 450) ** 2
  const lamps = Array.from({ length: 7 }, (_, i) => {
    const x = 302 + i * 112.7
    const y = height(x) + 10
    const paperBall = `${disc(x, y + 13, 13.2, `${lamp[0]} > ${lamp[2]}`)}${softDisc(x, y + 13, 9, 9, '#FFFDF0', 0.9)}`
    return `${softDisc(x, y + 13, 46, 46, lamp[1], 0.42)}${box(x - 0.8, y - 10, 1.6, 12, 0, '#05070F')}${paperBall}${box(x - 6, y, 12, 3.4, 1.5, '#5C3B1E')}${box(x - 6, y + 23.5, 12, 3.4, 1.5, '#5C3B1E')}${box(x - 1, y + 27, 2, 9, 1, '#E2553D')}`
  })
  return `${path('M-160 218Q640 534 1440 218', 'none', { line: '#05070F', width: 2.4 })}${lamps.join('')}`
}

function street(): string {
  const slabs: string[] = []
  for (let i = -14; i <= 14; i++) slabs.push(`M${640 + i * 62} ${STREET}L${640 + i * 250} 740`)
  for (const y of [546, 556, 570, 590, 618, 656, 706]) slabs.push(`M-160 ${y}H1440`)
  return `${box(-160, STREET, WIDTH, 420, 0, '#1B2448 > #070B1A')}${path(slabs.join(''), 'none', { line: '#0A0F22', width: 1.6, lineAlpha: 0.4 })}`
}

function drawMoon([x, y]: [x: number, y: number]): string[] {
  return [
    softDisc(x, y, 230, 230, '#9DB4EE', 0.5),
    disc(x, y, 46, '#FDFBEF > #D5DDF2'),
    disc(x - 14, y - 8, 9, '#C9D2EC', { alpha: 0.7 }),
    disc(x + 12, y + 14, 13, '#C9D2EC', { alpha: 0.7 }),
  ]
}

/** Drawn around the 1280 x 720 units of the smallest window. */
export function drawTown({ seed = 1, moon = [1066, 120], moonless = false, warmth, pool, lanterns: lit = true, darkUntil = -WIDTH }: Town): string {
  const roll = seededRandom(seed)
  const between = (from: number, to: number) => from + roll() * (to - from)
  const chance = (x: number, part: number) => () => roll() < part && x > darkUntil
  const stars = Array.from({ length: 90 }, () => disc(between(-160, 1440), between(-200, 330), between(0.6, 1.4), '#DCE6FF', { alpha: between(0.15, 0.6) }))
  const clouds = [
    cloud(88, 132, 1, 0.13),
    cloud(410, 196, 0.72, 0.1),
    cloud(680, 82, 0.8, 0.12),
    cloud(moon[0] - 48, moon[1] + 32, 0.95, 0.2),
    cloud(moon[0] + 8, moon[1] + 94, 0.72, 0.12),
    cloud(-150, 90, 0.8, 0.1),
  ]
  const far = Array.from(
    { length: 13 },
    (_, i): House => ({ x: -130 + i * 128 + between(-24, 24), y: between(446, 474), w: between(118, 170), h: between(34, 44) }),
  )
  const towers: House[] = [
    { x: 228, y: 470, w: 150, h: 40, storeys: 2 },
    { x: 1108, y: 468, w: 150, h: 40, storeys: 2 },
  ]
  const middle: House[] = [-70, 214, 430, 990, 1196, 1398].map((x) => ({ x: x + between(-10, 10), y: 492, w: between(226, 262), h: 54 }))
  const fireflies = Array.from({ length: 12 }, () => {
    const [x, y] = [between(320, 1010), between(430, 600)]
    return `${softDisc(x, y, 13, 13, '#E9FF9A', 0.5)}${disc(x, y, 1.8, '#F6FFD2')}`
  })
  const layers = [
    // It begins softly: unfolded phones show more above.
    `<linearGradient id="night" x2="0" y2="1"><stop stop-color="${NIGHT}" stop-opacity="0"/><stop offset="1" stop-color="${NIGHT}"/></linearGradient><rect x="-160" y="-240" width="${WIDTH}" height="250" fill="url(#night)"/>`,
    box(-160, 0, WIDTH, STREET, 0, '#0A1026 > #26305E'),
    ...stars,
    ...(moonless ? [] : drawMoon(moon)),
    ...clouds,
    path('M-160 540V372Q180 332 385 399Q620 257 845 391Q1040 312 1440 386V540Z', '#2F3B70 > #2A3566'),
    ...[...towers, ...far].map((one) => house(one, '#232D5A > #283260', '#283260', chance(one.x, 0.12), 0.42)),
    `<linearGradient id="haze" x2="0" y2="1"><stop stop-color="#4A5B9A" stop-opacity="0"/><stop offset="1" stop-color="#4A5B9A" stop-opacity="0.24"/></linearGradient><rect x="-160" y="390" width="${WIDTH}" height="150" fill="url(#haze)"/>`,
    ...middle.map((one) => house(one, '#141C3E > #1B2450', '#19214A', chance(one.x, 0.55), 0.62)),
    street(),
    ...(warmth ? [softDisc(warmth[0], warmth[1], warmth[2] * 1.4, warmth[2], '#C0713A', 0.26)] : []),
    ...(pool ? [softDisc(pool[0], pool[1], pool[2], pool[2] * 0.24, '#FFCB62', 0.42)] : []),
    ...(lit ? [lanterns()] : []),
    ...fireflies,
    `<linearGradient id="foot" x2="0" y2="1"><stop stop-color="#03050E" stop-opacity="0"/><stop offset="1" stop-color="#03050E" stop-opacity="0.72"/></linearGradient><rect x="-160" y="560" width="${WIDTH}" height="160" fill="url(#foot)"/>`,
  ]
  return layers.join('')
}

/** Its sides fade into the night, because the widest monitors show more than the town. */
function townPicture(town: Town, density: Picture['density'] = 1): Picture {
  const name = `town.${town.seed ?? 1}`
  const stops = [0, 1, 1, 0].map((opacity, i) => `<stop offset="${[0, 0.08, 0.92, 1][i]}" stop-color="#fff" stop-opacity="${opacity}"/>`)
  const area = `x="-160" y="-240" width="${WIDTH}" height="${HEIGHT}"`
  const sides = `<linearGradient id="sides">${stops.join('')}</linearGradient><mask id="inside" maskUnits="userSpaceOnUse" ${area}><rect ${area} fill="url(#sides)"/></mask>`
  const drawn = svg(WIDTH, HEIGHT, `${sides}<g mask="url(#inside)">${drawTown(town)}</g>`, -160, -240)
  return { kind: 'picture', name, svg: drawn, w: WIDTH, h: HEIGHT, density, painted: true }
}

/** The house that closes the street at one edge of the window; 240 x 400 units, standing on its lower edge. */
function nearHouse(side: 'left' | 'right'): Picture {
  const [w, h] = side === 'left' ? [445, 140] : [470, 152]
  const [x, y] = side === 'left' ? [6, 170] : [241, 159]
  const roof = roofPath(w, h)
  const tiles = Array.from({ length: 25 }, (_, i) => {
    const k = (i - 12) / 12
    return `M${k * w * 0.3} ${-h + 8}L${k * w * 0.44} 4`
  }).join('')
  const [from, to] = side === 'left' ? [0, 162] : [74, 240]
  const panes = side === 'left' ? [[26, 1]] : [0, 1, 2, 3].map((i) => [84 + i * 50, 1])
  const windows = panes.map(([left]) => `${softDisc(left + 14, y + 60, 46, 80, lamp[2], 0.2)}${windowPane(left, y + 29, 29, 78, 0.72, '#0B1024')}`)
  const wall = `<linearGradient id="wall" x2="0" y2="1"><stop stop-color="#0A0F22"/><stop offset="0.75" stop-color="#0A0F20"/><stop offset="1" stop-color="#0A0F20" stop-opacity="0"/></linearGradient><rect x="${from}" y="${y}" width="${to - from}" height="150" fill="url(#wall)"/>`
  const eaves = `M${-w / 2} -12Q${-0.38 * w} 7 ${-0.2 * w} 7H${0.2 * w}Q${0.38 * w} 7 ${w / 2} -12`
  const top = `${path(roof, '#0A0F22 > #0E1530')}${clipped('roof', roof, path(tiles, 'none', { line: '#5A6AA6', width: 2, lineAlpha: 0.26 }))}${path(eaves, 'none', { line: lamp[2], width: 2.4, lineAlpha: 0.5 })}`
  return { kind: 'picture', name: `house.${side}`, svg: svg(240, 400, wall + windows.join('') + at(x, y, top)), w: 240, h: 400, density: 1, painted: true }
}

/** Tells the client that nothing below this screen can be seen. */
const GROUND = '$ground'

/** Moon, hills and roofs, with a house at each edge of the window. It covers every size of window. */
export function scenery(seed = 1, town: Town = {}): Box {
  const layers = [
    picture(GROUND, plainFace, { at: 'fill', color: NIGHT }),
    face(townPicture({ seed, ...town }), { at: 'bottom' }),
    face(nearHouse('left'), { at: 'bottom-left' }),
    face(nearHouse('right'), { at: 'bottom-right' }),
  ]
  return {
    w: 1280,
    h: 720,
    place: { at: 'fill' },
    write(sheet, area) {
      sheet.write(layers, area)
    },
  } as Piece
}

/** Behind full screens: night, and the town far away. It is soft and dark, so that little of it need be stored. */
export function page(): Box {
  const ground: Picture = {
    kind: 'picture',
    name: 'page',
    svg: svg(8, 96, box(0, 0, 8, 96, 0, '#18214A > #090E20')),
    w: 8,
    h: 96,
    slice: [3, 1, 3, 1],
    density: 1,
  }
  const layers = [
    picture(GROUND, ground, { at: 'fill' }),
    face(townPicture({ seed: 5, moonless: true, lanterns: false, darkUntil: 300 }, 0.5), { at: 'bottom', alpha: 0.3 }),
  ]
  return { w: 1280, h: 720, place: { at: 'fill' }, write: (sheet, area) => sheet.write(layers, area) } as Piece
}
