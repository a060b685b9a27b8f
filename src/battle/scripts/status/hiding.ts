/** Statuses that hide the figure of their role, or make it transparent. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RoleActionConfig } from '#tables/readers/RoleActionConfig'
import { ON_ANI_PLAY_COMPLETE } from '#widgets/skins/AniDbSkin'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

const HALF_SEEN = 0.5

/** After the start action, an effect replaces the figure. */
class status_2002 extends StatusScript<{ action_start_id: number; action_end_id?: number; effect_id?: number }> {
  private awaited: SceneSprite | undefined
  private awaitedName = ''
  private isComplete = false
  private parent: FuiComponent | undefined

  protected override start(): boolean {
    const action = RoleActionConfig.inst.getTypeData(this.m_pParam.action_start_id)
    const skin = this.m_pEntity.displayComp.content
    if (!action) return false
    // An animation that has ended keeps its name. If the same one were started again, its end wouldn't be reported.
    if (skin.curretnAnimationName === action.name && !skin.playComplete()) {
      this.awaited = skin
      this.awaitedName = action.name
      skin.node.on(ON_ANI_PLAY_COMPLETE, this.complete, this)
    } else this.complete()
    return false
  }

  /** Hides the figure again, because it is added to the scene again when its layer or skin changes. */
  protected override step(): boolean {
    // Out of sight, another action may have cut off the awaited one, whose end isn't reported then.
    if (this.awaited && this.awaited.curretnAnimationName !== this.awaitedName) this.complete()
    if (this.isComplete) this.takeSkinOut()
    return false
  }

  protected override release(): void {
    const { displayComp, roleActionComp } = this.m_pEntity
    this.stopWaiting()
    roleActionComp.setAction(this.m_pParam.action_end_id)
    if (!displayComp.content.parent && this.parent?.isDisposed === false) this.parent.addChild(displayComp.content)
  }

  private complete(): void {
    this.isComplete = true
    this.stopWaiting()
    this.removeWithStatus(this.m_pCreator.createEffect(this.m_pParam.effect_id, { source: this.m_pEntity }))
    this.takeSkinOut()
  }

  private takeSkinOut(): void {
    const skin = this.m_pEntity.displayComp.content
    if (!skin.parent) return
    this.parent = skin.parent
    skin.removeFromParent()
  }

  private stopWaiting(): void {
    this.awaited?.node.off(ON_ANI_PLAY_COMPLETE, this.complete, this)
    this.awaited = undefined
  }
}

/** Changes the role's alpha by a timetable. Each entry is used until its `time`, and the last one until the end. */
class status_2006 extends StatusScript<{ list?: { time: number; alpha: number }[] }> {
  private elapsed = 0

  protected override start(): boolean {
    if (!this.m_pParam.list?.length) this.setAlpha(HALF_SEEN)
    return false
  }

  protected override step(sliceMs: number): boolean {
    const { list } = this.m_pParam
    this.elapsed += sliceMs
    for (let i = 0; list && i < list.length; i++) {
      if (list[i].time <= this.elapsed) continue
      this.setAlpha(list[i].alpha)
      break
    }
    return false
  }

  protected override release(): void {
    this.m_pEntity.displayComp.alphaInt.unflag(this.scriptName)
  }

  private setAlpha(alpha: number): void {
    this.m_pEntity.displayComp.alphaInt.setFlagValue(this.scriptName, alpha)
  }
}

registerScripts({ status_2002, status_2006 })
