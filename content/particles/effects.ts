/*
 * Lists the particle effects as data: where each belongs, what it is drawn with and how its
 * particles move and fade. Two white drawings serve them all and take their colour from the theme.
 * The comets are derived, one for each element, and join the effects written out by hand in one
 * exported list.
 */
import { BundleDefine } from '#common/define/Enums'
import { disc, path, softDisc, svg } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { ParticleFile } from '#platform/engine/render/ParticleAsset'

/**
 * `texture` is left out because the build derives it from `path`.
 */
export interface Effect extends Omit<ParticleFile, 'texture'> {
  bundle: string
  path: string
  /** A drawing in white, so that the particles' colours show. */
  picture: string
}

/**
 * A soft glow with a small solid core, so that the middle stays bright.
 */
const spark = svg(32, 32, softDisc(16, 16, 16, 16, '#FFFFFF') + disc(16, 16, 3, '#FFFFFF'))
const leaf = svg(16, 16, path('M1 15C1 5 7 1 15 1C15 9 11 15 1 15Z', '#FFFFFF'))

/** They fly across the HUD, in the colour of an element. */
const comets = Object.values(theme.element).map(
  ([light, main], i): Effect => ({
    bundle: BundleDefine.BATTLE_PLUG,
    path: `CofeBoxOpen/particle_${i + 1}`,
    picture: spark,
    dstBlend: 'one',
    emissionRate: 80,
    limit: 50,
    spread: 360,
    life: [0.3, 0.6],
    speed: [20, 70],
    startSize: [28, 44],
    endSize: [4, 10],
    startColor: light,
    endColor: `${main}20`,
  }),
)

/**
 * Where a rate is set, `limit` lies just above rate times longest life: 220 × 2.2 = 484 under 500,
 * and 80 × 0.6 = 48 under 50. Whoever raises one should check the other. Digits appended to a
 * colour are its alpha in hex, so `20` ends at about an eighth and `00` at nothing.
 */
export const effects: Effect[] = [
  ...comets,
  {
    bundle: 'RaviziModule',
    path: 'fui/particle/yanhua',
    picture: spark,
    dstBlend: 'one',
    emissionRate: 220,
    limit: 500,
    spread: 36,
    life: [1.2, 2.2],
    speed: [420, 760],
    gravity: { x: 0, y: -500 },
    startSize: [20, 34],
    endSize: [6, 14],
    startColor: theme.lamp[0],
    endColor: `${theme.seal[0]}20`,
  },
  {
    // Its script sets the rate while the role moves through grass.
    bundle: BundleDefine.EFFECT,
    path: 'leaves',
    picture: leaf,
    emissionRate: 0,
    limit: 12,
    spread: 120,
    area: { width: 50, height: 20 },
    life: [0.7, 1.1],
    speed: [40, 80],
    gravity: { x: 0, y: -110 },
    startSize: [9, 13],
    endSpin: 200,
    startColor: theme.element.wood[1],
    endColor: `${theme.element.wood[2]}00`,
  },
  {
    bundle: BundleDefine.EFFECT,
    path: 'sparks',
    picture: spark,
    dstBlend: 'one',
    emissionRate: 50,
    limit: 30,
    spread: 50,
    life: [0.25, 0.45],
    speed: [120, 260],
    startSize: [12, 20],
    endSize: [3, 6],
    startColor: theme.element.fire[0],
    endColor: `${theme.element.fire[1]}30`,
  },
]
