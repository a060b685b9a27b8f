import type { Emission, Range } from '#platform/engine/render/ParticleAsset'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { PICTURE_SLOTS, PICTURE_VERTEX, quadIndices } from '#platform/engine/render/vertex'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { MeshFace } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import { Matrix } from '#platform/util/Matrix'

const RADIANS = Math.PI / 180
const QUAD_SLOTS = 4 * PICTURE_SLOTS
/** Limited by the 16 bits of an index. */
const MOST_PARTICLES = 0x4000
const toNode = new Matrix()
const home = { x: 0, y: 0 }

/** The start values of a particle. Its position is computed from them and its age. */
class Particle {
  age = 0
  life = 0
  /** Where the emitter was, in the world and in its parent's space. */
  worldX = 0
  worldY = 0
  parentX = 0
  parentY = 0
  /** Where the particle started, relative to the emitter. */
  x = 0
  y = 0
  speedX = 0
  speedY = 0
  startSize = 0
  endSize = 0
  startSpin = 0
  endSpin = 0
}

/** The particles of one emitter, and the mesh that shows them. */
export class ParticleMesh {
  count = 0
  /** Records beyond `count` are kept for reuse. */
  private readonly particles: Particle[] = []
  private floats = new Float32Array(0)
  private colors = new Uint32Array(0)

  age(dt: number): void {
    const particles = this.particles
    let living = 0
    for (let i = 0; i < this.count; i++) {
      const particle = particles[i]
      particle.age += dt
      if (particle.age >= particle.life) continue
      particles[i] = particles[living]
      particles[living++] = particle
    }
    this.count = living
  }

  /**
   * Adds particles up to the limit. Their ages are spread over the last `seconds`, because on a slow frame they would
   * otherwise all lie in one place.
   */
  add(wanted: number, seconds: number, emission: Emission, node: SceneNode): void {
    const end = Math.min(this.count + wanted, emission.limit, MOST_PARTICLES)
    const world = node.engWorld()
    for (; this.count < end; this.count++) {
      this.particles[this.count] ??= new Particle()
      const particle = this.particles[this.count]
      const direction = (emission.angle + (Math.random() - 0.5) * emission.spread) * RADIANS
      const speed = draw(emission.speed)
      particle.life = draw(emission.life)
      particle.age = Math.min(particle.life, (seconds * (end - 1 - this.count)) / wanted)
      particle.worldX = world.tx
      particle.worldY = world.ty
      particle.parentX = node.x
      particle.parentY = node.y
      particle.x = (Math.random() - 0.5) * emission.area.width
      particle.y = (Math.random() - 0.5) * emission.area.height
      particle.speedX = Math.cos(direction) * speed
      particle.speedY = Math.sin(direction) * speed
      particle.startSize = draw(emission.startSize)
      particle.endSize = draw(emission.endSize)
      particle.startSpin = emission.startSpin
      particle.endSpin = emission.endSpin
    }
  }

  /** Unused quads of the mesh are made empty instead of removed, because another number of indices would rebuild all batches. */
  pushTo(face: MeshFace, emission: Emission, frame: SpriteFrame, node: SceneNode): void {
    if (this.floats.length < this.count * QUAD_SLOTS) {
      this.floats = new Float32Array(2 ** Math.ceil(Math.log2(this.count)) * QUAD_SLOTS)
      this.colors = new Uint32Array(this.floats.buffer)
    }
    const isFree = emission.positionType === 'free'
    if (isFree) toNode.copy(node.engWorld()).invert()
    else toNode.compose(node.x, node.y, node.angle, node.scaleX, node.scaleY).invert()
    for (let i = 0; i < this.count; i++) {
      const particle = this.particles[i]
      toNode.apply(isFree ? particle.worldX : particle.parentX, isFree ? particle.worldY : particle.parentY, home)
      this.write(i * QUAD_SLOTS, particle, emission, frame)
    }
    this.floats.fill(0, this.count * QUAD_SLOTS)
    const quads = this.floats.length / QUAD_SLOTS
    face.setMesh(PICTURE_VERTEX, this.floats.buffer, quadIndices(quads), quads * 6)
  }

  private write(first: number, particle: Particle, emission: Emission, { uv, rect }: SpriteFrame): void {
    const { age, speedX, speedY } = particle
    const { gravity } = emission
    const share = particle.life > 0 ? age / particle.life : 1
    const x = home.x + particle.x + (speedX + (gravity.x * age) / 2) * age
    const y = home.y + particle.y + (speedY + (gravity.y * age) / 2) * age
    const heading = emission.rotationIsDir ? Math.atan2(speedY + gravity.y * age, speedX + gravity.x * age) : 0
    const turn = heading + mix(particle.startSpin, particle.endSpin, share) * RADIANS
    const cos = Math.cos(turn)
    const sin = Math.sin(turn)
    const width = mix(particle.startSize, particle.endSize, share)
    const height = (width * rect.height) / rect.width
    const color = mixColors(emission.startColor, emission.endColor, share)
    for (let corner = 0, at = first; corner < 4; corner++, at += PICTURE_SLOTS) {
      const across = ((corner % 2) - 0.5) * width
      const up = ((corner >> 1) - 0.5) * height
      this.floats[at] = x + across * cos - up * sin
      this.floats[at + 1] = y + across * sin + up * cos
      this.floats[at + 2] = uv[corner * 2]
      this.floats[at + 3] = uv[corner * 2 + 1]
      this.colors[at + 4] = color
    }
  }
}

function mix(from: number, to: number, share: number): number {
  return from + (to - from) * share
}

function draw(range: Range): number {
  return mix(range[0], range[1], Math.random())
}

/** 0xaabbggrr */
function mixColors(from: Color, to: Color, share: number): number {
  return mix(from.r, to.r, share) | (mix(from.g, to.g, share) << 8) | (mix(from.b, to.b, share) << 16) | (mix(from.a, to.a, share) << 24)
}
