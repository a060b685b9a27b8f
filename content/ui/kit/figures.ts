/** Humans are paper lanterns, each role with a form, a face, a crest and a light of its own; a ghost is a lantern that nobody lit again. */
import { usual } from './figureParts'
import type { Fill } from './svg'
import { box, disc, path, softDisc } from './svg'

export type Camp = 'hero' | 'ghost'

/**
 * `form`: path data, `R x y w h radius`, `O cx cy rx ry`, or `G cx cy rx ry` for a soft disc, which is light and goes with it.
 * `fill`: a colour, "a > b" from the top to the bottom, or "line width colour". `l`, `c` and `d` are the figure's own colours.
 */
export type Shape = readonly [form: string, fill: string, alpha?: number]

/** A soft disc is the light around something. */
export const isLight = ([form]: Shape): boolean => form.startsWith('G')

export type Parts = Readonly<Record<string, readonly Shape[]>>

/** Part by part in drawing order. Origin between the feet, y down, about 200 x 270 units; shapes are relative to the pivot `at`. */
export type Figure = Readonly<Record<string, { at: readonly [x: number, y: number]; turn?: number; shapes: readonly Shape[] }>>

type Colours = readonly [light: string, main: string, deep: string]

/** The look of a figure. It has no colours or signs of the elements, because battles give these at random. */
export interface Look {
  camp: Camp
  paper: Colours
  cloth: Colours
  /** In place of the usual parts. */
  parts?: Parts
  /** Below and on top of a part; they turn with it. */
  under?: Parts
  over?: Parts
}

export interface Pose {
  /** false: down, not ready, or offline. */
  lit?: boolean
  /** Turns of parts beyond their rest. */
  turns?: Record<string, number>
  /** Left out: a sleeping lamp, a shadow that the scene draws. */
  without?: readonly string[]
}

const CLOTH = ['body', 'armB', 'armF', 'robe', 'sleeveB', 'sleeveF', 'tail']
const GLOWING = ['head', 'crest', 'lamp']
const SLEEPING: Shape[] = [['M-28 2Q-21 8 -14 2M14 2Q21 8 28 2', 'line 4 #191D33']]

/** The darkest and the brightest colour of an unlit lantern, by channel. */
const ASHES = [
  [32, 118],
  [37, 126],
  [61, 160],
]

/** A blue grey as bright as the colour. */
export function unlit(color: string): string {
  const [r, g, b] = [1, 3, 5].map((i) => Number.parseInt(color.slice(i, i + 2), 16) / 255)
  const bright = 0.3 * r + 0.59 * g + 0.11 * b
  const channels = ASHES.map(([from, to]) => Math.round(from + (to - from) * bright))
  return `#${channels.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
}

type Paint = (fill: string) => Fill

function drawShape([form, fill, alpha = 1]: Shape, paint: Paint): string {
  if (fill.startsWith('line ')) {
    const [, width, color] = fill.split(' ')
    return path(form, 'none', { line: paint(color), width: Number(width), lineAlpha: alpha, more: 'stroke-linecap="round" stroke-linejoin="round"' })
  }
  const [kind, ...rest] = form.split(' ')
  const [x, y, w, h, radius] = rest.map(Number)
  const inside = paint(fill)
  if (kind === 'G') return softDisc(x, y, w, h, inside, alpha)
  if (kind === 'R') return box(x, y, w, h, radius, inside, { alpha })
  if (kind === 'O') return `<g transform="translate(${x} ${y}) scale(1 ${h / w})">${disc(0, 0, w, inside, { alpha })}</g>`
  return path(form, inside, { alpha })
}

/** One part around its pivot. */
export function drawPart({ camp, paper, cloth, parts, under, over }: Look, name: string, lit = true): string {
  const [l, c, d] = CLOTH.includes(name) ? cloth : paper
  const own: Record<string, string> = { l, c, d }
  const isOut = !lit && camp === 'hero'
  const ashen = isOut && GLOWING.includes(name)
  const one = (color: string) => {
    const found = own[color] ?? color
    return ashen && found.startsWith('#') ? unlit(found) : found
  }
  const shapes = isOut && name === 'face' ? SLEEPING : [...(under?.[name] ?? []), ...(parts?.[name] ?? usual[camp][name].shapes), ...(over?.[name] ?? [])]
  return shapes
    .filter((shape) => !(ashen && isLight(shape)))
    .map((shape) => drawShape(shape, (fill) => fill.split(' > ').map(one).join(' > ')))
    .join('')
}

/** The whole figure, feet on the origin. */
export function drawFigure(look: Look, { lit, turns, without }: Pose = {}): string {
  return Object.entries(usual[look.camp])
    .filter(([name]) => !without?.includes(name))
    .map(([name, { at, turn = 0 }]) => `<g transform="translate(${at.join(' ')}) rotate(${turn + (turns?.[name] ?? 0)})">${drawPart(look, name, lit)}</g>`)
    .join('')
}
