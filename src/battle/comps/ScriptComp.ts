import { ScriptDefine } from '#battle/context/ScriptDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { BaseScript } from '#battle/scripts/BaseScript'
import type { Creator } from '#battle/world/Creator'
import { guard } from '#platform/engine/current'
import { listOf } from '#tables/listOf'
import type { ScriptRef } from '#tables/ScriptRef'

/** The scripts that are attached to an entity, at most one of each name. */
export class ScriptComp extends BaseComponent {
  static override readonly field = 'scriptComp'

  /** In the order in which their names were first attached. A new list for each change, because scripts attach and remove others while it is walked. */
  scripts: readonly BaseScript[] = []

  getScript(name: string | number): BaseScript | undefined {
    const wanted = String(name)
    for (let i = 0; i < this.scripts.length; i++) if (this.scripts[i].scriptName === wanted) return this.scripts[i]
    return undefined
  }

  hasScript(name: string | number): boolean {
    return this.getScript(name) !== undefined
  }

  /** `isMid`: what the script shows is already under way, as after a reconnect. */
  addScript(ref: ScriptRef | null | undefined, exData: unknown = null, isMid = false): void {
    if (!ref) return
    const name = String(ref.name)
    const held = this.getScript(name)
    if (held) console.warn(`脚本不允许重复！！${name}`)
    const script = ScriptDefine.create<BaseScript>(name)
    const place = held ? this.scripts.indexOf(held) : Number.POSITIVE_INFINITY
    // Flags and effects are stored under the script's name, so the old script is removed before the new one sets them.
    if (!script.isSelfContained) this.removeScript(name)
    script.isMid = isMid
    const isDone = script.OnInitData(this.entity, name, ref.param, exData, this.engine as Creator)
    if (isDone || !this.entity.isAlive) {
      script.destory()
      return
    }
    this.removeScript(name)
    script.scriptName = name
    this.scripts = [...this.scripts.slice(0, place), script, ...this.scripts.slice(place)]
  }

  /** Adds the scripts of a table cell. One that fails is reported and doesn't stop the others. */
  addScripts(refs: readonly ScriptRef[] | null | undefined, exData: unknown = null): void {
    for (const ref of listOf(refs)) guard(() => this.addScript(ref, exData))
  }

  removeScript(name: string | number): void {
    const script = this.getScript(name)
    if (!script) return
    this.scripts = this.scripts.filter((other) => other !== script)
    guard(script.destory, script)
  }

  removeAllScripts(): void {
    while (this.scripts.length > 0) this.removeScript(this.scripts[0].scriptName)
  }

  override dispose(): void {
    this.removeAllScripts()
    super.dispose()
  }
}
