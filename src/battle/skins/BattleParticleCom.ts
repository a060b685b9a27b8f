import { Log } from '#common/Log'
import { ParticleAniCom } from '#widgets/render/ParticleAniCom'
import { applyMaterial } from '#widgets/skins/skinMaterials'

/** The name by which tables say that a display keeps its material. */
const KEEP_MATERIAL = 'noAdd'

/** Particles in the scene, or in flight across the HUD. They belong to the layer that the widget stands on, and move with it. */
export class BattleParticleCom extends ParticleAniCom {
  /** Turns each particle to the direction in which it flies. */
  rotationIsDir = false

  static createParticle(bundle: string, path: string): BattleParticleCom {
    Log.d('BattleParticleCom', `createParticle ${bundle} ${path}`)
    const particles = new BattleParticleCom()
    particles.content = particles.node
    particles.createParticle(bundle, path)
    return particles
  }

  override setAngle(angle: number): void {
    const system = this.particleSystem
    if (!system) return
    // Otherwise the emitter takes these values from its file.
    this.setCustom(true)
    system.positionType = 'relative'
    system.rotationIsDir = this.rotationIsDir
    system.angle = angle - 90
  }

  override setPosition(x: number, y: number): void {
    if (this.particleSystem) this.particleSystem.positionType = 'relative'
    super.setPosition(x, y)
  }

  override playComplete(): boolean {
    return this.particleSystem?.stopped ?? false
  }

  override setMaterial(name = '2dShadowDark'): void {
    if (name && name !== KEEP_MATERIAL && this.particleSystem) applyMaterial(this.particleSystem, name, null)
  }

  /** Emitters are not pooled. */
  override free(): void {
    if (!this.isDisposed) this.dispose()
  }
}
