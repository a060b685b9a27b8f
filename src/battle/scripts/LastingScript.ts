import type { ScriptNode } from '#battle/comps/nodes'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseScript } from '#battle/scripts/BaseScript'
import type { Creator } from '#battle/world/Creator'

/** Stays on its entity until a step says that it is done. `Host` is the kind of entity that its column is run on. */
export class LastingScript<Param = unknown, ExData = unknown, Host extends CoreEntity = CoreEntity> extends BaseScript<Param, ExData> {
  declare m_pEntity: Host

  override OnInitData(entity: CoreEntity, name: string, param: Param, exData: ExData, creator: Creator): boolean {
    // A cell may leave its record out.
    super.OnInitData(entity, name, param ?? ({} as Param), exData, creator)
    return this.start()
  }

  override update(_node: ScriptNode, sliceMs: number): boolean {
    return this.step(sliceMs)
  }

  override destory(): void {
    this.release()
    super.destory()
  }

  /** true: there is nothing to stay for. */
  protected start(): boolean {
    return false
  }

  /** true: done. */
  protected step(_sliceMs: number): boolean {
    return false
  }

  /** Also called after a `start` that has ended the script. */
  protected release(): void {}

  /** Returned by a step that ends the script together with its entity. */
  protected endWithEntity(): true {
    this.removeEntity()
    return true
  }
}
