/** Humans are paper lanterns in the colour of their element; a ghost is one that nobody lit again. */
import { ghost, hero } from './figureParts'
import { drawIcon } from './iconArt'
import type { Fill } from './svg'
import { box, disc, path, softDisc } from './svg'
import { theme } from './theme'

export type Element = keyof typeof theme.element
export type Camp = 'hero' | 'ghost'

export interface FigurePart {
  at: readonly number[]
  turn?: number
  /** Left, top, width and height around the pivot, without glow and line width. */
  box: readonly number[]
  shapes: readonly (readonly (string | number)[])[]
  /** Left, top and size of the element's sign. */
  crest?: readonly number[]
}

export interface Look {
  element: Element
  lit?: boolean
  /** The colour of the clothes, in place of the element's deep one or a ghost's blue. */
  robe?: string
  /** Turns of parts beyond their rest. */
  turns?: Record<string, number>
  /** Left out: a sleeping lamp, a shadow that the scene draws. */
  without?: string[]
}

export const figureParts: Record<Camp, Record<string, FigurePart>> = { hero, ghost }

/** The dagger lies across its box. */
const SIGN_TURN: Partial<Record<Element, number>> = { metal: -135 }

const UNLIT_FACE = [['M-28 2Q-21 8 -14 2M14 2Q21 8 28 2', 'line 4 #191D33']]
const UNLIT_PAPER = '#6E7594 > #3E4563'
const UNLIT_LINE = '#20253D'
const GHOST_CLOTH = ['#7388C4', '#6D80BC', '#4B5C96']

function colored(fill: string, { element, robe }: Look): Fill {
  const [l, c, d] = theme.element[element]
  const names: Record<string, string> = { l, c, d: robe ?? d, ...(robe && Object.fromEntries(GHOST_CLOTH.map((blue) => [blue, robe]))) }
  return fill
    .split(' > ')
    .map((color) => names[color] ?? color)
    .join(' > ')
}

function drawShape([shape, fill, alpha = 1]: readonly (string | number)[], look: Look): string {
  const [kind, ...rest] = String(shape).split(' ')
  const n = rest.map(Number)
  const color = String(fill)
  if (color.startsWith('line ')) {
    const [, width, line] = color.split(' ')
    return path(String(shape), 'none', { line: colored(line, look), width: Number(width), lineAlpha: Number(alpha), more: 'stroke-linecap="round"' })
  }
  const inside = colored(color, look)
  if (kind === 'G') return softDisc(n[0], n[1], n[2], n[3], inside, Number(alpha))
  if (kind === 'R') return box(n[0], n[1], n[2], n[3], n[4], inside, { alpha: Number(alpha) })
  if (kind === 'O') return `<g transform="translate(${n[0]} ${n[1]}) scale(1 ${n[3] / n[2]})">${disc(0, 0, n[2], inside, { alpha: Number(alpha) })}</g>`
  return path(String(shape), inside, { alpha: Number(alpha) })
}

/** One part around its pivot. */
export function drawPart(camp: Camp, name: string, look: Look): string {
  const { element, lit = true } = look
  const part = figureParts[camp][name]
  const dark = !lit && camp === 'hero'
  const glassy = name === 'head' || name === 'lamp'
  const shapes = dark && name === 'face' ? UNLIT_FACE : part.shapes
  const drawn = shapes.map((shape) => {
    const [form, fill, alpha] = shape as [string, string, number?]
    if (!dark || !glassy) return drawShape(shape, look)
    if (form.startsWith('G')) return ''
    if (fill.startsWith('line') && fill.endsWith(' d')) return drawShape([form, fill.replace(/ d$/, ` ${UNLIT_LINE}`), alpha ?? 1], look)
    return drawShape(fill === 'l > c' || fill === '#FFE6A8 > #F2953B' ? [form, UNLIT_PAPER] : shape, look)
  })
  if (part.crest) {
    const [left, top, size] = part.crest
    const [l, c] = theme.element[element]
    drawn.push(drawIcon(element, left - size / 2, top - size / 2, size, dark ? '#6E7594 > #4A5272' : `${l} > ${c}`, SIGN_TURN[element]))
  }
  return drawn.join('')
}

/** The whole figure, feet on the origin. */
export function drawFigure(camp: Camp, look: Look): string {
  return Object.entries(figureParts[camp])
    .filter(([name]) => !look.without?.includes(name))
    .map(
      ([name, { at, turn = 0 }]) => `<g transform="translate(${at.join(' ')}) rotate(${turn + (look.turns?.[name] ?? 0)})">${drawPart(camp, name, look)}</g>`,
    )
    .join('')
}
