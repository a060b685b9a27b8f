import type { ScriptNode } from '#battle/comps/nodes'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { Creator } from '#battle/world/Creator'
import { Log } from '#common/Log'

/** The value of these fields before `OnInitData` and after `destory`. Scripts don't read them then. */
const NOT_ATTACHED = null as never

/** Behaviour that a table row adds to an entity by name. `Param` is the record in the table cell, `ExData` comes from the call that adds the script. */
export class BaseScript<Param = unknown, ExData = unknown> {
  /**
   * true if nothing that the script adds is removed by the script's name. Then an earlier script of the same name is removed only if this one stays
   * attached.
   */
  readonly isSelfContained: boolean = false
  /** Whether what the script shows is already under way. Set before `OnInitData`. */
  isMid = false
  isRemoveMySelfEntity = false
  m_pParam: Param = NOT_ATTACHED
  m_pExData: ExData = NOT_ATTACHED
  scriptName = ''
  m_pEntity: CoreEntity = NOT_ATTACHED
  m_pCreator: Creator = NOT_ATTACHED

  /** Returns true if the script has finished. Otherwise it stays attached and is updated. */
  OnInitData(entity: CoreEntity, name: string, param: Param, exData: ExData, creator: Creator): boolean {
    Log.i(`!!执行脚本：${name}`)
    this.isRemoveMySelfEntity = false
    this.m_pParam = param
    this.m_pExData = exData
    this.scriptName = name
    this.m_pEntity = entity
    this.m_pCreator = creator
    return true
  }

  /** Called in every slice. Returns true when the script has finished. */
  update(_node: ScriptNode, _sliceMs: number): boolean {
    return true
  }

  /** Lets the entity be removed together with the script, when `update` returns true. */
  removeEntity(): void {
    this.isRemoveMySelfEntity = true
  }

  /** Called exactly once. Subclasses release what they have created, and call this last. */
  destory(): void {
    Log.i(`!!移除脚本脚本：${this.scriptName}`)
    this.isMid = false
    this.m_pParam = NOT_ATTACHED
    this.m_pExData = NOT_ATTACHED
    this.m_pEntity = NOT_ATTACHED
    this.m_pCreator = NOT_ATTACHED
    this.scriptName = ''
  }
}
