import { MainTimer } from '#framework/MainTimer'
import { atStartUp } from '#framework/startUp'
import { Material } from '#platform/engine/render/Material'

/** Seconds; sines lose their precision with large numbers. */
const TIME_SPAN = 3600

/** Keeps what all programs share up to date: so far only their time. */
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
    Material.time = (Material.time + dt) % TIME_SPAN
  }
}

atStartUp('started', () => GlobalShaderUniformMgr.inst)
