import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { BlendFactor } from '#platform/ports'
import { Color } from '#platform/util/Color'
import type { Size, Vec2 } from '#platform/util/geometry'

/** Drawn evenly for each particle. */
export type Range = [least: number, most: number]

/** How particles are born and what becomes of them. Seconds; degrees counter-clockwise, 0 is right; y up. */
export interface Emission {
  /** -1 is endless. */
  duration: number
  /** Per second. At 0 the emitter waits, and its duration with it. */
  emissionRate: number
  /** Middle and width of the fan of directions. */
  angle: number
  spread: number
  life: Range
  speed: Range
  startSize: Range
  endSize: Range
  startColor: Color
  endColor: Color
  startSpin: number
  endSpin: number
  gravity: Vec2
  /** Around the node; particles begin anywhere in it. */
  area: Size
  /** The most at a time. */
  limit: number
  /** Particles stay behind in the world, or move along with the parent of the emitter's node. */
  positionType: 'free' | 'relative'
  /** The picture's right side points where the particle flies. */
  rotationIsDir: boolean
}

/** Colours are written "#rrggbbaa"; "texture" is the path of a picture in the same bundle. */
export interface ParticleFile extends Partial<Omit<Emission, 'startColor' | 'endColor'>> {
  texture: string
  startColor?: string
  endColor?: string
  /** "one" lets the particles glow. */
  dstBlend?: BlendFactor
}

/** A new record each time; fields that the file leaves out get their defaults. */
export function emissionOf(file: Partial<ParticleFile>): Emission {
  const { life = [1, 1], speed = [0, 0], startSize = [16, 16], endSize = startSize, startColor = '#ffffff', endColor = startColor } = file
  return {
    duration: file.duration ?? -1,
    emissionRate: file.emissionRate ?? 10,
    angle: file.angle ?? 90,
    spread: file.spread ?? 0,
    life: [...life],
    speed: [...speed],
    startSize: [...startSize],
    endSize: [...endSize],
    startColor: Color.fromHex(startColor),
    endColor: Color.fromHex(endColor),
    startSpin: file.startSpin ?? 0,
    endSpin: file.endSpin ?? 0,
    gravity: { x: 0, y: 0, ...file.gravity },
    area: { width: 0, height: 0, ...file.area },
    limit: file.limit ?? 100,
    positionType: file.positionType ?? 'free',
    rotationIsDir: file.rotationIsDir ?? false,
  }
}

export class ParticleAsset extends Asset {
  readonly emission: Readonly<Emission>

  constructor(
    readonly file: ParticleFile,
    readonly frame: SpriteFrame,
  ) {
    super()
    this.emission = emissionOf(file)
  }
}

registerLoader('particle', {
  type: ParticleAsset,
  async load({ json, need }) {
    const file: ParticleFile = await json()
    return new ParticleAsset(file, await need(file.texture, SpriteFrame))
  },
})
