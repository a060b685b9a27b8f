import { ScriptNode } from '#battle/comps/nodes'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import type { NodeList } from '#battle/ecs/NodeList'
import type { BaseScript } from '#battle/scripts/BaseScript'
import type { Creator } from '#battle/world/Creator'
import { reportError } from '#platform/engine/current'

/** Updates the scripts of all entities in every slice, beginning with the newest entity. */
export class ScriptSystem extends BaseSystem {
  private nodes!: NodeList<ScriptNode>

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.nodes = this.getNodeList(ScriptNode)
  }

  override update(sliceMs: number): void {
    for (let node = this.nodes.tail; node; node = node.previous) {
      const { scripts } = node.scriptComp
      for (let i = 0; i < scripts.length && !node.isRemoved; i++) {
        const script = scripts[i]
        if (!isFinished(script, node, sliceMs)) continue
        if (node.scriptComp.scripts.includes(script)) node.scriptComp.removeScript(script.scriptName)
        if (!script.isRemoveMySelfEntity) continue
        this.engine.removeEntity(node.entity)
        break
      }
    }
  }
}

/** Updates the script and returns whether it has finished. After an error, it counts as finished. */
function isFinished(script: BaseScript, node: ScriptNode, sliceMs: number): boolean {
  if (!node.scriptComp.scripts.includes(script)) return false
  try {
    return script.update(node, sliceMs)
  } catch (error) {
    reportError(error)
    return true
  }
}
