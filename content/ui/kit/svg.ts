/** Small pieces of SVG. A fill is a colour, or "#a > #b" from the top to the bottom. */
export type Fill = string

interface Stroke {
  line?: Fill
  width?: number
  alpha?: number
  /** Alpha of the line alone. */
  lineAlpha?: number
  more?: string
}

/** `clear` is the other colour, all but gone. */
export function paint(fill: Fill): [defs: string, reference: string] {
  if (!fill.includes(' > ')) return ['', fill]
  const [from, to] = fill.split(' > ')
  const id = `v${fill.replace(/\W/g, '')}`
  const end = to === 'clear' ? `stop-color="${from}" stop-opacity="0.06"` : `stop-color="${to}"`
  return [`<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" ${end}/></linearGradient>`, `url(#${id})`]
}

function element(tag: string, fill: Fill, { line, width = 0, alpha = 1, lineAlpha = 1, more = '' }: Stroke): string {
  const [defs, inside] = paint(fill)
  const [lineDefs, outside] = line ? paint(line) : ['', 'none']
  const stroke = line ? ` stroke="${outside}" stroke-width="${width}" stroke-opacity="${lineAlpha}"` : ''
  return `${defs}${lineDefs}<${tag} fill="${inside}"${stroke}${alpha === 1 ? '' : ` fill-opacity="${alpha}"`} ${more}/>`
}

/** The line lies inside the edge. */
export function box(x: number, y: number, w: number, h: number, radius: number, fill: Fill, stroke: Stroke = {}): string {
  const inset = stroke.line ? (stroke.width ?? 0) / 2 : 0
  const r = Math.max(0, Math.min(radius, w / 2, h / 2) - inset)
  return element(`rect x="${x + inset}" y="${y + inset}" width="${w - 2 * inset}" height="${h - 2 * inset}" rx="${r}"`, fill, stroke)
}

export function disc(cx: number, cy: number, r: number, fill: Fill, stroke: Stroke = {}): string {
  return element(`circle cx="${cx}" cy="${cy}" r="${r - (stroke.line ? (stroke.width ?? 0) / 2 : 0)}"`, fill, stroke)
}

export function path(d: string, fill: Fill, stroke: Stroke = {}): string {
  return element(`path d="${d}"`, fill, stroke)
}

/** A drawn mark: a round stroke, 24 units square at first. */
export function mark(d: string, x: number, y: number, size: number, color: Fill, width = 3.4): string {
  const [defs, reference] = paint(color)
  const scale = size / 24
  return `${defs}<path transform="translate(${x} ${y}) scale(${scale})" d="${d}" fill="none" stroke="${reference}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
}

/** Light that fades towards its edge. */
export function softDisc(cx: number, cy: number, rx: number, ry: number, color: string, alpha = 1): string {
  const id = `s${color.replace(/\W/g, '')}`
  const stops = [1, 0.66, 0.3, 0.09, 0].map((a, i) => `<stop offset="${i / 4}" stop-color="${color}" stop-opacity="${a}"/>`).join('')
  return `<radialGradient id="${id}">${stops}</radialGradient><ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="url(#${id})" fill-opacity="${alpha}"/>`
}

/**
 * What it draws, blurred and moved down. Large pictures should name the `margin` that their blur needs on each side, in percent of their size: the
 * rasteriser takes its time over all of it.
 */
export function blurred(inside: string, deviation: number, down: number, alpha: number, margin = 100): string {
  const id = `b${deviation}`.replace('.', '_')
  const [start, size] = [`-${margin}%`, `${100 + 2 * margin}%`]
  return `<filter id="${id}" x="${start}" y="${start}" width="${size}" height="${size}"><feGaussianBlur stdDeviation="${deviation}"/></filter><g filter="url(#${id})" transform="translate(0 ${down})" opacity="${alpha}">${inside}</g>`
}

/** Cuts off what lies outside the outline `d`. The id has to differ from others in the same picture. */
export function clipped(id: string, d: string, inside: string): string {
  return `<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})">${inside}</g>`
}

export function svg(w: number, h: number, inside: string, left = 0, top = 0): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="${left} ${top} ${w} ${h}">${inside}</svg>`
}

export const marks = {
  close: 'M5 5L19 19M19 5L5 19',
  back: 'M15 4L7 12L15 20',
  next: 'M9 4L17 12L9 20',
  down: 'M4 8.5L12 16L20 8.5',
  plus: 'M12 4V20M4 12H20',
  minus: 'M4 12H20',
  tick: 'M4 13L10 19L20 6',
} as const
