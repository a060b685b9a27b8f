import { current } from '#platform/engine/current'
import { lateListeners } from '#platform/engine/loop'
import type { Emission, ParticleAsset, Range } from '#platform/engine/render/ParticleAsset'
import { emissionOf } from '#platform/engine/render/ParticleAsset'
import { ParticleMesh } from '#platform/engine/render/ParticleMesh'
import { Renderable } from '#platform/engine/render/Renderable'
import { rebuildLater } from '#platform/engine/render/rebuild'
import type { MeshFace } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import type { Size, Vec2 } from '#platform/util/geometry'

/** Emits particles from its node. Time only passes while the node is active. */
export class ParticleSystem extends Renderable implements Emission {
  declare protected engFace: MeshFace | null
  /** Starts as soon as it has an asset. */
  playOnLoad = true
  /** Removes its node from the scene when the last particle is gone. */
  autoRemoveOnFinish = false
  /** If true, the fields below are used instead of the asset's values. */
  custom = false

  declare duration: number
  declare emissionRate: number
  declare angle: number
  declare spread: number
  declare life: Range
  declare speed: Range
  declare startSize: Range
  declare endSize: Range
  declare startColor: Color
  declare endColor: Color
  declare startSpin: number
  declare endSpin: number
  declare gravity: Vec2
  declare area: Size
  declare limit: number
  declare positionType: Emission['positionType']
  declare rotationIsDir: boolean

  engIsPending = false
  private readonly particles = new ParticleMesh()
  private _asset: ParticleAsset | null = null
  private state: 'new' | 'emitting' | 'over' = 'new'
  private elapsed = 0
  /** Particles to emit are counted in fractions: this one is left over from the last frame. */
  private fraction = 0

  constructor() {
    super()
    Object.assign(this, emissionOf({}))
  }

  get asset(): ParticleAsset | null {
    return this._asset
  }

  /** Copies the asset's values into the fields. */
  set asset(asset: ParticleAsset | null) {
    if (this._asset === asset || !this.isValid) return
    this._asset = asset
    this.engFace?.setTexture(asset?.frame.texture ?? null)
    if (!asset) return
    Object.assign(this, emissionOf(asset.file))
    this.dstBlend = asset.file.dstBlend ?? 'oneMinusSrcAlpha'
    if (this.playOnLoad) this.restart()
  }

  /** True if it has finished. One that hasn't started yet isn't stopped. */
  get stopped(): boolean {
    return this.state === 'over' && this.particles.count === 0
  }

  get particleCount(): number {
    return this.particles.count
  }

  restart(): void {
    if (!this.isValid) return
    this.state = 'emitting'
    this.elapsed = this.fraction = this.particles.count = 0
    if (this.enabled && this.node.activeInHierarchy) this.onEnable()
  }

  /** Emits no more. Existing particles live to their end. */
  stop(): void {
    this.state = 'over'
  }

  override onEnable(): void {
    if (this.state !== 'new' && !this.stopped) lateListeners.add(this.step, this)
  }

  override onDisable(): void {
    lateListeners.remove(this.step, this)
  }

  /** Runs just before drawing, because free particles need the node's final place. */
  engRebuild(): void {
    if (this.engFace && this._asset) this.particles.pushTo(this.engFace, this.emission(this._asset), this._asset.frame, this.node)
  }

  protected override engMakeFace(): MeshFace | null {
    return current.draw?.createMesh() ?? null
  }

  private emission(asset: ParticleAsset): Emission {
    return this.custom ? this : asset.emission
  }

  private step(dt: number): void {
    this.particles.age(dt)
    if (this.state === 'emitting' && this._asset) this.emit(this.emission(this._asset), dt)
    rebuildLater(this)
    if (!this.stopped) return
    lateListeners.remove(this.step, this)
    if (this.autoRemoveOnFinish) this.node.removeFromParent()
  }

  private emit(emission: Emission, dt: number): void {
    if (emission.emissionRate <= 0) return
    const left = emission.duration < 0 ? Number.POSITIVE_INFINITY : Math.max(0, emission.duration - this.elapsed)
    this.elapsed += dt
    this.fraction += Math.min(dt, left) * emission.emissionRate
    const births = Math.floor(this.fraction + 1e-6)
    this.fraction -= births
    this.particles.add(births, dt, emission, this.node)
    if (dt >= left) this.stop()
  }
}
