import { LoadMgr } from '#framework/load/LoadMgr'
import { ParticleAsset } from '#platform/engine/render/ParticleAsset'
import { ParticleSystem } from '#platform/engine/render/ParticleSystem'
import { SceneNode } from '#platform/engine/SceneNode'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { SceneSprite } from '#widgets/skins/SceneSprite'

export enum LoaderStatus {
  LOADING,
  SUCCESS,
  ERROR,
}
export { LoaderStatus as particleStatus }

/** Shows one particle effect of a bundle. */
export class ParticleAniCom extends SceneSprite {
  /** The emitter's node, y up; flights move it. */
  readonly particleBox = new SceneNode('particleBox')
  particleSystem: ParticleSystem | null = null
  status = LoaderStatus.LOADING
  private particleAsset: ParticleAsset | null = null
  private stopRequested = false

  constructor() {
    super()
    this.node.addChild(this.particleBox)
  }

  static create(parent: FuiComponent | null = null): ParticleAniCom {
    const component = new ParticleAniCom()
    parent?.addChild(component)
    return component
  }

  createParticle(bundle: string, path: string): void {
    this.clearParticle()
    const system = this.particleBox.addComponent(ParticleSystem)
    system.playOnLoad = true
    system.autoRemoveOnFinish = true
    this.particleSystem = system
    this.status = LoaderStatus.LOADING
    this.particleAsset = null
    this.stopRequested = false
    // Ignored if the emitter was replaced meanwhile.
    const loaded = (asset: ParticleAsset) => {
      if (!system.isValid) return
      this.status = LoaderStatus.SUCCESS
      this.particleAsset = asset
      if (!this.stopRequested) this.resetSystem()
    }
    const failed = (error: Error) => {
      if (system.isValid) this.status = LoaderStatus.ERROR
      console.error(`particle的.plist资源加载失败，${error}`)
    }
    LoadMgr.getInstance().loadRes(bundle, path, ParticleAsset, loaded, failed)
  }

  resetSystem(): void {
    this.stopRequested = false
    if (!this.particleSystem || !this.particleAsset) return
    // An emitter that has finished removes its node from the tree.
    if (!this.particleBox.parent) this.node.addChild(this.particleBox)
    this.particleSystem.asset = this.particleAsset
    this.particleSystem.restart()
  }

  /** Also stops an emitter whose file is still loading. */
  stopSystem(): void {
    this.stopRequested = true
    this.particleSystem?.stop()
  }

  /** `custom`: uses the emitter's own fields instead of those in the file. Has no effect before the file is loaded. */
  setCustom(custom: boolean): void {
    if (this.particleSystem?.asset) this.particleSystem.custom = custom
  }

  setParticlePos({ x, y }: Vec2): void {
    this.particleBox.setPosition(x, y)
  }

  clearParticle(): void {
    this.particleSystem?.stop()
    this.particleSystem?.destroy()
    this.particleSystem = null
  }

  override dispose(): void {
    this.clearParticle()
    this.particleBox.destroy()
    this.removeFromParent()
    super.dispose()
  }
}
