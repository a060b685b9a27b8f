import type { ScriptNode } from '#battle/comps/nodes'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { Creator } from '#battle/world/Creator'
import { Log } from '#common/Log'

/** The value of a field after `destory`, when nothing reads it any more. */
const GONE = null as never

/** Behaviour that a table row attaches to an entity by name. `Param` is the cell's record, `ExData` what the attaching call adds. */
export class BaseScript<Param = unknown, ExData = unknown> {
  /**
   * true if the script doesn't release anything by its name. Then an earlier script with the same name is removed only if this one stays
   * attached.
   */
  readonly isSelfContained: boolean = false
  /** Whether the script joins something that is under way already; set before `OnInitData`. */
  isMid = false
  isRemoveMySelfEntity = false
  m_pParam: Param = GONE
  m_pExData: ExData = GONE
  scriptName = ''
  m_pEntity: CoreEntity = GONE
  m_pCreator: Creator = GONE

  /** true: all is done and the script is destroyed at once. false: it is kept and updated. */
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

  /** In every slice; true: finished. */
  update(_node: ScriptNode, _sliceMs: number): boolean {
    return true
  }

  /** The entity goes together with the script, at the next `update` that answers true. */
  removeEntity(): void {
    this.isRemoveMySelfEntity = true
  }

  /** Runs exactly once. Subclasses release what they have made, and call this last. */
  destory(): void {
    Log.i(`!!移除脚本脚本：${this.scriptName}`)
    this.isMid = false
    this.m_pParam = GONE
    this.m_pExData = GONE
    this.m_pEntity = GONE
    this.m_pCreator = GONE
    this.scriptName = ''
  }
}
