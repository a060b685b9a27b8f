import type { ScriptNode } from '#battle/comps/nodes'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseScript } from '#battle/scripts/BaseScript'
import type { Creator } from '#battle/world/Creator'

/** Stays on its entity until `step` returns true. `Host` is the kind of entity to which its table column adds scripts. */
export class LastingScript<Param = unknown, ExData = unknown, Host extends CoreEntity = CoreEntity> extends BaseScript<Param, ExData> {
  declare m_pEntity: Host
  /** Whether it has been updated. The scripts of one table cell begin together, before any of them is. */
  isUnderWay = false

  override OnInitData(entity: CoreEntity, name: string, param: Param, exData: ExData, creator: Creator): boolean {
    // The record may be missing in the table cell.
    super.OnInitData(entity, name, param ?? ({} as Param), exData, creator)
    return this.start()
  }

  override update(_node: ScriptNode, sliceMs: number): boolean {
    this.isUnderWay = true
    return this.step(sliceMs)
  }

  override destory(): void {
    this.release()
    super.destory()
  }

  /** Returns true if the script has already finished. */
  protected start(): boolean {
    return false
  }

  /** Called in every slice. Returns true when the script has finished. */
  protected step(_sliceMs: number): boolean {
    return false
  }

  /** Removes what the script has created. Also called if `start` has finished the script. */
  protected release(): void {}

  /** A `step` that returns this ends the script and removes its entity. */
  protected endWithEntity(): true {
    this.removeEntity()
    return true
  }
}
