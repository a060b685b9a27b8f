import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { BlendFactor } from '#platform/ports'
import { Color } from '#platform/util/Color'
import type { Size, Vec2 } from '#platform/util/geometry'

/** Each particle gets a random value from this range. */
export type Range = [least: number, most: number]

/** How particles are emitted and how they change. Times in seconds; angles in degrees, counter-clockwise from the right; y up. */
export interface Emission {
  /** -1 is endless. */
  duration: number
  /** Particles per second. At 0 nothing is emitted, and the duration doesn't run. */
  emissionRate: number
  /** Direction of the particles; `spread` is the width of the fan around it. */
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
  /** Particles start anywhere in this area around the node. */
  area: Size
  /** The most particles that exist at the same time. */
  limit: number
  /** free: particles stay where they are when the emitter moves. relative: they move along with the parent of its node. */
  positionType: 'free' | 'relative'
  /** Turns each picture so that its right side points in the direction of flight. */
  rotationIsDir: boolean
}

/** Colours are written "#rrggbbaa"; "texture" is the path of a picture in the same bundle. */
export interface ParticleFile extends Partial<Omit<Emission, 'startColor' | 'endColor'>> {
  texture: string
  startColor?: string
  endColor?: string
  /** "one" adds their colours to what lies behind, which makes particles glow. */
  dstBlend?: BlendFactor
}

/** Makes a new record, with defaults for the fields that the file leaves out. */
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
