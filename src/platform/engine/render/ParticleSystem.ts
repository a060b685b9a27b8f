import { current } from '#platform/engine/current'
import { lateListeners } from '#platform/engine/loop'
import type { Emission, ParticleAsset, Range } from '#platform/engine/render/ParticleAsset'
import { emissionOf } from '#platform/engine/render/ParticleAsset'
import { Renderable } from '#platform/engine/render/Renderable'
import { Swarm } from '#platform/engine/render/Swarm'
import { settleLater } from '#platform/engine/render/settle'
import type { MeshFace } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import type { Size, Vec2 } from '#platform/util/geometry'

/** Sends out small pictures from its node. Its time runs while the node is active. */
export class ParticleSystem extends Renderable implements Emission {
  declare protected engFace: MeshFace | null
  /** Starts as soon as it has an asset. */
  playOnLoad = true
  /** Takes its NODE out of the tree when the last particle is gone. */
  autoRemoveOnFinish = false
  /** The fields below count instead of the asset's. */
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

  engWaits = false
  private readonly swarm = new Swarm()
  private _asset: ParticleAsset | null = null
  private state: 'new' | 'emitting' | 'over' = 'new'
  private elapsed = 0
  /** The fraction of a particle that the last frame has left over. */
  private due = 0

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

  /** Emission is over and nothing is left; one that waits for its start has not stopped. */
  get stopped(): boolean {
    return this.state === 'over' && this.swarm.count === 0
  }

  get particleCount(): number {
    return this.swarm.count
  }

  restart(): void {
    if (!this.isValid) return
    this.state = 'emitting'
    this.elapsed = this.due = this.swarm.count = 0
    if (this.enabled && this.node.activeInHierarchy) this.onEnable()
  }

  /** Living particles run out. */
  stop(): void {
    this.state = 'over'
  }

  override onEnable(): void {
    if (this.state !== 'new' && !this.stopped) lateListeners.add(this.step, this)
  }

  override onDisable(): void {
    lateListeners.remove(this.step, this)
  }

  /** Runs this late because particles that stay behind in the world need the final place of the node. */
  engSettle(): void {
    if (this.engFace && this._asset) this.swarm.pushTo(this.engFace, this.emission(this._asset), this._asset.frame, this.node)
  }

  protected override engMakeFace(): MeshFace | null {
    return current.draw?.createMesh() ?? null
  }

  private emission(asset: ParticleAsset): Emission {
    return this.custom ? this : asset.emission
  }

  private step(dt: number): void {
    this.swarm.age(dt)
    if (this.state === 'emitting' && this._asset) this.emit(this.emission(this._asset), dt)
    settleLater(this)
    if (!this.stopped) return
    lateListeners.remove(this.step, this)
    if (this.autoRemoveOnFinish) this.node.removeFromParent()
  }

  private emit(emission: Emission, dt: number): void {
    if (emission.emissionRate <= 0) return
    const left = emission.duration < 0 ? Number.POSITIVE_INFINITY : Math.max(0, emission.duration - this.elapsed)
    this.elapsed += dt
    this.due += Math.min(dt, left) * emission.emissionRate
    const births = Math.floor(this.due + 1e-6)
    this.due -= births
    this.swarm.add(births, dt, emission, this.node)
    if (dt >= left) this.stop()
  }
}
