/** Every surface and button face of the interface, drawn for one height or as a piece that stretches. */
import type { Picture } from './Book'
import type { Fill } from './svg'
import { blurred, box, disc, path, softDisc, svg } from './svg'
import { theme } from './theme'

const { night, paper, brass, lamp, radius, line, shadow, glow, seal } = theme
const SHADE = '#02040A'

type Sides = [number, number, number, number]
const all = (n: number): Sides => [n, n, n, n]

/** Surfaces below this height are drawn at full height, because nothing between their borders could be stretched. */
const LOW = 120
export type Surface = (h: number) => Picture

function face(name: string, edge: number, draw: (w: number, h: number) => string): Surface {
  const high = stretching(name, edge, 0, draw)
  const w = 2 * edge + 8
  return (h) => (h > LOW ? high : { kind: 'picture', name: `${name}.${h}`, svg: svg(w, h, draw(w, h)), w, h, slice: [edge, 0, edge, 0] })
}

/** A surface that stretches in the middle: `edge` units of every border keep their size. */
function stretching(name: string, edge: number, over: number, draw: (w: number, h: number) => string, more: Partial<Picture> = {}): Picture {
  const inner = 2 * edge + 24
  const size = inner + 2 * over
  // The gradient is limited to the part that stretches, so that it runs evenly at every height.
  const even = draw(inner, inner).replaceAll('x2="0" y2="1"', `x2="0" y1="${edge / inner}" y2="${1 - edge / inner}"`)
  return {
    kind: 'picture',
    name,
    svg: svg(size, size, even, -over, -over),
    w: size,
    h: size,
    over: all(over),
    slice: all(edge + over),
    ...more,
  }
}

/** Soft light and shadow around a box; stored coarse, since it holds no edge. */
function halo(name: string, reach: number, edge: number, draw: (w: number, h: number) => string): Picture {
  return stretching(name, edge, reach, draw, { density: 0.5 })
}

export const panelShade = halo('shade.panel', 44, 24, (w, h) => {
  const [deviation, down, alpha] = shadow.panel
  return blurred(box(0, 0, w, h, radius.panel, SHADE), deviation, down, alpha)
})

/** The brass-edged tray. */
export const panelFace = face('panel', 24, (w, h) =>
  box(0, 0, w, h, radius.panel, `${night[3]} > ${night[2]}`, { line: `${brass[1]} > ${brass[3]}`, width: line.panel, lineAlpha: 0.6 }),
)

export const wellFace = stretching('well', 18, 0, (w, h) =>
  box(0, 0, w, h, radius.field, night[1], { line: night[5], width: line.hair, alpha: 0.72, lineAlpha: 0.5 }),
)

/** Full at both ends: capsules, toasts, chat strips. */
export function pillFace(name: string, h: number, fill: Fill, stroke: Fill, width: number, alpha: number, lineAlpha = 1): Picture {
  const w = h + 8
  const drawn = box(0, 0, w, h, h / 2, fill, { line: stroke, width, alpha, lineAlpha })
  return { kind: 'picture', name: `${name}.${h}`, svg: svg(w, h, drawn), w, h, slice: [h / 2, 0, h / 2, 0] }
}

export const paperGlow = halo('glow.paper', 110, 24, (w, h) => {
  const [color, deviation, alpha] = glow.window
  const [blur, down, dark] = shadow.window
  return blurred(box(-6, -6, w + 12, h + 12, radius.window, color), deviation, 0, alpha) + blurred(box(0, 0, w, h, radius.window, SHADE), blur, down, dark)
})

/** A line 12 units inside the edge whose corners are hollowed by quarter circles. */
function hollowLine(w: number, h: number, inset: number, r: number, color: string, alpha: number): string {
  const [l, t, right, b] = [inset, inset, w - inset, h - inset]
  const d = `M${l + r} ${t}H${right - r}A${r} ${r} 0 0 0 ${right} ${t + r}V${b - r}A${r} ${r} 0 0 0 ${right - r} ${b}H${l + r}A${r} ${r} 0 0 0 ${l} ${b - r}V${t + r}A${r} ${r} 0 0 0 ${l + r} ${t}Z`
  return path(d, 'none', { line: color, width: 2, lineAlpha: alpha })
}

export const paperFace = face('paper', 32, (w, h) => {
  const sheet = box(0, 0, w, h, radius.window, `${paper[0]} > ${paper[2]}`, { line: `${brass[1]} > ${brass[2]}`, width: line.window })
  return sheet + hollowLine(w, h, 12, 14, brass[2], 0.55)
})

/** Paper without the inner line: selected tabs, tooltips, open lists. */
export const slipFace = face('slip', 20, (w, h) => box(0, 0, w, h, radius.field, `${paper[0]} > ${paper[2]}`, { line: brass[1], width: line.control }))

export const rowFace = face('row', 20, (w, h) => box(0, 0, w, h, radius.field, '#222D59 > #192147', { line: night[5], width: line.panel, lineAlpha: 0.6 }))
export const rowFaceWithGift = face('row.gift', 20, (w, h) => box(0, 0, w, h, radius.field, '#3A3350 > #2A2440', { line: lamp[1], width: line.panel }))

/** The row of the player on a sheet of paper. */
export const ownRowFace = face('row.own', 20, (w, h) => box(0, 0, w, h, radius.field, `${lamp[0]} > ${lamp[1]}`, { alpha: 0.75 }))

/** A quieter place on paper, for links and sums. */
export const stainFace = stretching('stain', 18, 0, (w, h) => box(0, 0, w, h, radius.field, '#CFAE72', { alpha: 0.34 }))

// Buttons

export interface ButtonFace {
  fill: Fill
  line: Fill
  /** On the words' own ground. */
  label: string
  glow?: string
}

export const buttonFaces = {
  primary: { fill: '#FFE29A > #F39A3C', line: '#FFF3CF > #C56A1E', label: theme.inkOnLamp, glow: glow.button[0] },
  plain: { fill: `${night[4]} > #1B244C`, line: `${brass[0]} > ${brass[2]}`, label: theme.words.main },
  danger: { fill: '#EC6A4E > #B5321F', line: '#FFC3A6 > #7E1E12', label: '#FFF4E4', glow: '#D8432C' },
} satisfies Record<string, ButtonFace>

export const disabledLabel = '#9AA4C6'

/** Stretches sideways only, so that its colours run the same way in every width. */
export function buttonFace(style: keyof typeof buttonFaces | 'disabled', h: number): Picture {
  const r = h >= 80 ? 20 : h >= 60 ? radius.button : 14
  const w = 2 * (r + 10) + 12
  const large = h >= 80
  const face = style === 'disabled' ? { fill: '#39446B > #2B3457', line: theme.state.barred, label: disabledLabel } : buttonFaces[style]
  const body = box(0, 0, w, h, r, face.fill, { line: face.line, width: line.control, lineAlpha: style === 'disabled' ? 0.7 : 1 })
  const inner = large && style !== 'disabled' ? hollowLine(w, h, 9, 9, face.label, 0.3) : ''
  return { kind: 'picture', name: `button.${style}.${h}`, svg: svg(w, h, body + inner), w, h, slice: [r + 10, 0, r + 10, 0] }
}

/** Shadow below, and the light of what can be pressed next. */
export function buttonShade(style: keyof typeof buttonFaces): Picture {
  const [blur, down, alpha] = shadow.control
  const { glow: light } = buttonFaces[style] as ButtonFace
  const reach = light ? 44 : 20
  return halo(`shade.${light ? style : 'control'}`, reach, 22, (w, h) => {
    const lit = light ? blurred(box(0, 0, w, h, radius.button, light), glow.button[1], 0, glow.button[2]) : ''
    return lit + blurred(box(0, 0, w, h, radius.button, SHADE), blur, down, alpha)
  })
}

/** Round buttons: icons, back, close. */
export function discFace(name: string, r: number, fill: Fill, stroke: Fill, width: number, inside = ''): Picture {
  const size = 2 * r
  return { kind: 'picture', name, svg: svg(size, size, disc(r, r, r, fill, { line: stroke, width }) + inside), w: size, h: size }
}

export const discShade: Picture = {
  kind: 'picture',
  name: 'shade.disc',
  svg: svg(104, 104, blurred(disc(52, 52, 32, SHADE), shadow.control[0], shadow.control[1], shadow.control[2])),
  w: 104,
  h: 104,
  over: all(20),
  density: 1,
}

// Light and small things

/** A white disc that fades out; every glow is this one, tinted. */
export const glowDisc: Picture = { kind: 'picture', name: 'glow', svg: svg(128, 128, softDisc(64, 64, 64, 64, '#FFFFFF')), w: 128, h: 128, density: 1 }

/** A plain white box to be tinted: rules, strips, veils. */
export const plainFace: Picture = { kind: 'picture', name: 'white', svg: svg(8, 8, box(0, 0, 8, 8, 0, '#FFFFFF')), w: 8, h: 8, slice: all(3) }

function sealShape(size: number): string {
  const r = size * 0.2
  const edge = box(3, 3, size - 6, size - 6, Math.max(0, r - 3), 'none', { line: '#FFE9CF', width: line.hair, lineAlpha: 0.55 })
  return box(0, 0, size, size, r, `${seal[0]} > ${seal[1]}`) + edge
}

export function sealFace(size: number, inside: string, name: string): Picture {
  return { kind: 'picture', name: `seal.${name}.${size}`, svg: svg(size, size, sealShape(size) + inside), w: size, h: size }
}

export const tagFills = {
  news: `${seal[0]} > ${seal[1]}`,
  time: `${lamp[1]} > ${lamp[2]}`,
  done: '#4FA377 > #2F7A55',
  plain: '#7A6650 > #5C4A38',
} as const

export function tagFace(kind: keyof typeof tagFills): Picture {
  return { kind: 'picture', name: `tag.${kind}`, svg: svg(24, 28, box(0, 0, 24, 28, radius.tag, tagFills[kind])), w: 24, h: 28, slice: [10, 0, 10, 0] }
}

/** A channel that a bar fills. */
export function trackFace(h: number): Picture {
  return pillFace('track', h, '#070B18', brass[2], line.hair, 0.8)
}

export const barFills = { lamp: `${lamp[0]} > ${lamp[2]}`, danger: '#FF8A6C > #D8331F', good: '#9FE6AE > #3E9A61', pale: '#FFFFFF > #B9B4A6' } as const

export function barFace(kind: keyof typeof barFills, h: number): Picture {
  return pillFace(`bar.${kind}`, h, barFills[kind], 'none', 0, 1)
}
