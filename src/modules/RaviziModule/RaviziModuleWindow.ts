/*
 * Creates the particle holder while the view is built and starts the fireworks in it at start-up,
 * so `initView` has to run before `onStartUp`.
 */
import { FIREWORKS, RaviziMainDefine } from '#modules/RaviziModule/RaviziMainDefine'
import { RaviziWindow } from '#modules/RaviziModule/RaviziWindow'
import { ParticleAniCom } from '#widgets/render/ParticleAniCom'

/** Fireworks from the middle of the lower edge. */
export class RaviziModuleWindow extends RaviziWindow {
  fireworks!: ParticleAniCom

  protected override initView(): void {
    super.initView()
    this.fireworks = ParticleAniCom.create(this.contentPane)
    this.fireworks.setPosition(640, 720)
  }

  override onStartUp(): void {
    this.fireworks.createParticle(RaviziMainDefine.RaviziModule, FIREWORKS)
  }
}
