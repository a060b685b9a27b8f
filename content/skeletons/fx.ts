/** How rows of the effect table name their look. The shape tells what happens, the colour who did it, the icon which status it is. */
import { BundleDefine } from '#common/define/Enums'
import { theme } from '#content/ui/kit/theme'

/** Light, main, deep. `danger` is for harm alone. */
export const fxColours = {
  ...theme.element,
  lamp: [theme.lamp[0], theme.lamp[1], '#9A5A1C'],
  ghost: ['#EEF3FF', theme.camp.ghost, '#4B5C96'],
  danger: ['#FFC9B8', theme.seal[0], '#6E1810'],
  good: ['#DDFBE4', theme.words.good, '#25694A'],
} as const satisfies Record<string, readonly [string, string, string]>

export type FxColour = keyof typeof fxColours

const [OVER_THINGS, ON_THE_GROUND, OVER_FIGURES] = [2, 6, 8]
const ENDLESS = -1

/** `size` is a radius, but the length of a beam and the side of a mark. */
const shapes = {
  glow: { loop: 1, topside: OVER_THINGS },
  ring: { loop: 1, topside: ON_THE_GROUND },
  /** A ring that shrinks to its middle. */
  gather: { loop: 1, topside: ON_THE_GROUND },
  zone: { loop: ENDLESS, topside: ON_THE_GROUND },
  /** A zone that lies flat around somebody's feet. */
  halo: { loop: ENDLESS, topside: ON_THE_GROUND },
  burst: { loop: 1, topside: OVER_FIGURES },
  beam: { loop: 1, topside: OVER_THINGS },
  bolt: { loop: ENDLESS, topside: OVER_THINGS },
  puff: { loop: 1, topside: OVER_FIGURES },
  /** Puffs that never end. */
  trail: { loop: ENDLESS, topside: ON_THE_GROUND },
  mark: { loop: ENDLESS, topside: OVER_FIGURES },
  /** A mark that pops up and disappears. */
  pop: { loop: 1, topside: OVER_FIGURES },
}

export type FxShape = keyof typeof shapes

/** A skeleton of the bundle "effect" that is drawn by hand. */
export const drawn = (url: string, animation: string, loop = ENDLESS) => ({ bundleName: BundleDefine.EFFECT, url, armature: 'Armature', animation, loop })

/** `detail`: the angle of a beam in degrees, "dashed" for a halo, or a meaning of `ui/kit/icons.ts` for marks and zones. They shine by themselves. */
export function fx(shape: FxShape, colour: FxColour, size: number, detail?: string | number) {
  const url = [shape, colour, size, detail].filter((word) => word !== undefined).join('_')
  return { ...drawn(url, 'newAnimation'), ...shapes[shape], shaderName: 'noAdd' }
}

/** What `fx` was called with; null for a skeleton that is drawn by hand. */
export function fxOf(url: string): { shape: FxShape; colour: FxColour; size: number; detail?: string } | null {
  const [shape, colour, size, detail] = url.split('_')
  return shape in shapes ? { shape: shape as FxShape, colour: colour as FxColour, size: Number(size), detail } : null
}
