import { disc, softDisc, svg } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { ParticleFile } from '#platform/engine/render/ParticleAsset'

export interface Effect extends Omit<ParticleFile, 'texture'> {
  bundle: string
  path: string
  /** A drawing in white, so that the particles' colours show. */
  picture: string
}

const spark = svg(32, 32, softDisc(16, 16, 16, 16, '#FFFFFF') + disc(16, 16, 3, '#FFFFFF'))

export const effects: Effect[] = [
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
]
