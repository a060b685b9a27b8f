import { MainTimer } from '#framework/MainTimer'
import { atStartUp } from '#framework/startUp'
import { Material } from '#platform/engine/render/Material'

/** The time begins at 0 again after this many seconds, because sines of large numbers are imprecise. */
const TIME_PERIOD = 3600

/** Updates the time that all shaders read. */
export class GlobalShaderUniformMgr {
  private static _inst: GlobalShaderUniformMgr | undefined

  private constructor() {
    MainTimer.instance.node.on(MainTimer.ON_TIMER, this.update, this)
  }

  static get inst(): GlobalShaderUniformMgr {
    GlobalShaderUniformMgr._inst ??= new GlobalShaderUniformMgr()
    return GlobalShaderUniformMgr._inst
  }

  private update(dt: number): void {
    Material.time = (Material.time + dt) % TIME_PERIOD
  }
}

atStartUp('started', () => GlobalShaderUniformMgr.inst)
