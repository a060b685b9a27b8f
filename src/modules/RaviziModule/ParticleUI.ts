import { FIREWORKS, RaviziMainDefine } from '#modules/RaviziModule/RaviziMainDefine'
import { ParticleSystem } from '#platform/engine/render/ParticleSystem'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { LoaderStatus, ParticleAniCom } from '#widgets/render/ParticleAniCom'

export { LoaderStatus, LoaderStatus as particleStatus }

/** Shows the demo's fireworks in other components. */
export class ParticleUI extends FuiComponent {
  /** Holders that can be reused. */
  private static readonly pool: ParticleAniCom[] = []
  private holder: ParticleAniCom | null = null

  get status(): LoaderStatus {
    return this.holder?.status ?? LoaderStatus.LOADING
  }

  /** The fireworks start when their assets are loaded, unless they were stopped by then. */
  createParticle(component: FuiComponent): void {
    this.holderIn(component).createParticle(RaviziMainDefine.RaviziModule, FIREWORKS)
  }

  /** Creates a holder whose particle system has no asset yet. The caller sets it. */
  createNewParticle(parent: FuiComponent): ParticleAniCom {
    const holder = this.holderIn(parent)
    holder.particleSystem = holder.particleBox.addComponent(ParticleSystem)
    holder.status = LoaderStatus.LOADING
    return holder
  }

  stopSystem(): void {
    this.holder?.stopSystem()
  }

  setParticlePos(position: Vec2): void {
    this.holder?.setParticlePos(position)
  }

  resetUI(): void {
    this.holder?.clearParticle()
  }

  private holderIn(parent: FuiComponent): ParticleAniCom {
    this.resetUI()
    if (!this.holder || this.holder.isDisposed) this.holder = ParticleUI.pool.pop() ?? ParticleAniCom.create()
    return parent.addChild(this.holder)
  }

  override dispose(): void {
    this.resetUI()
    if (this.holder && !this.holder.isDisposed) {
      this.holder.removeFromParent()
      this.holder.setParticlePos({ x: 0, y: 0 })
      ParticleUI.pool.push(this.holder)
    }
    this.holder = null
    super.dispose()
  }
}
