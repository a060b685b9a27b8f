/** Scripts that do one thing after a delay, or at once if there is none. If a script is removed before that, nothing happens. */
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { isOwnerInControl } from '#battle/scripts/common/viewers'
import { LastingScript } from '#battle/scripts/LastingScript'

abstract class TimedScript extends LastingScript<{ time?: number; delay?: number | string }> {
  override readonly isSelfContained = true
  protected readonly delayParam: 'time' | 'delay' = 'time'
  private remaining = 0

  protected abstract act(): void

  protected override start(): boolean {
    this.remaining = Number(this.m_pParam[this.delayParam]) || 0
    return this.step(0)
  }

  protected override step(sliceMs: number): boolean {
    this.remaining -= sliceMs
    if (this.remaining <= 0) this.act()
    return this.remaining <= 0
  }
}

/** Hides the entity. */
class comm_1001 extends TimedScript {
  protected act(): void {
    this.m_pEntity.visibleComp?.visibleBool.flag(CombatDefine.UNVISIBLE_TYPE_SCRIPT)
  }
}

/** Shows it again, whichever script has hidden it. */
class comm_1002 extends TimedScript {
  protected act(): void {
    this.m_pEntity.visibleComp?.visibleBool.unflag(CombatDefine.UNVISIBLE_TYPE_SCRIPT)
  }
}

/** Ends the greater range of sight of `comm_1007`. */
class comm_1008 extends TimedScript {
  protected override readonly delayParam = 'delay'

  protected override start(): boolean {
    return !isOwnerInControl(this.m_pEntity) || super.start()
  }

  protected act(): void {
    CombatApi.controlEntity?.fanViewComp?.removeFanScope(CombatDefine.VIEW_SCOPE_TYPE_BY_SCRIPT)
  }
}

registerScripts({ comm_1001, comm_1002, comm_1008 })
