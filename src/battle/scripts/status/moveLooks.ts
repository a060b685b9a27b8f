/** Effects that depend on whether the role stands, walks or runs. */

import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { canPlayMusic } from '#battle/context/sounds'
import { MoveState } from '#battle/define/BattleEnums'
import { Held } from '#battle/ecs/Held'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { OwnSound } from '#battle/scripts/OwnSound'
import { StatusScript } from '#battle/scripts/status/StatusScript'
import { StatusDefine } from '#common/define/StatusDefine'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'

/** By `MoveState`. */
const EFFECT_PARAMS = ['standEffectId', 'moveEffectId', 'runEffectId'] as const
/** Change of alpha in each slice. */
const CROSS_FADE = 0.05
/** After this time the effect of `status_1008` begins to fade. */
const STEALTH_DELAY_MS = 500

/** Shows different effects for standing, walking and running, and fades between them. */
class status_1007 extends StatusScript<Partial<Record<(typeof EFFECT_PARAMS)[number], number>>> {
  private readonly effects = EFFECT_PARAMS.map(() => new HeldEffect())

  protected override step(): boolean {
    const source = this.m_pEntity
    for (let state = 0; state < this.effects.length; state++) {
      const isCurrent = state === source.roleMoveComp.moveState
      const alphas = this.effects[state].entity?.displayComp.alphaInt
      const id = this.m_pParam[EFFECT_PARAMS[state]]
      if (alphas) alphas.setFlagValue(this.scriptName, Math.min(1, Math.max(0, alphas.value + (isCurrent ? CROSS_FADE : -CROSS_FADE))))
      else if (isCurrent && id) this.effects[state].create(id, { source })
    }
    return false
  }

  protected override release(): void {
    for (const effect of this.effects) effect.remove()
  }
}

/** While the role stands, the start effect of the status fades, and then the role disappears, too. Its own camp still sees it with `meAlpha`. */
class status_1008 extends StatusScript<{ alphaSpeed: number; meAlpha?: number }> {
  private readonly effect = new Held()
  private delay = STEALTH_DELAY_MS

  protected override start(): boolean {
    this.findEffect()
    return false
  }

  protected override step(sliceMs: number): boolean {
    const alphas = this.effect.entity?.displayComp?.alphaInt
    if (!alphas) {
      this.findEffect()
      return false
    }
    const { moveState } = this.m_pEntity.roleMoveComp
    this.delay -= sliceMs
    if (this.delay > 0 || moveState === MoveState.Running) return false
    const { visibleBool } = this.m_pEntity.visibleComp
    const change = this.m_pParam.alphaSpeed * sliceMs
    const floor = this.m_pEntity.camp === CombatApi.viewEntity?.camp ? (this.m_pParam.meAlpha ?? 0) : 0
    const alpha = moveState === MoveState.Stop ? Math.max(floor, alphas.value - change) : Math.min(1, alphas.value + change)
    alphas.setFlagValue(this.scriptName, alpha)
    if (moveState === MoveState.Moving) visibleBool.unflag(this.scriptName)
    else if (alpha === floor) visibleBool.flag(this.scriptName)
    return false
  }

  protected override release(): void {
    this.effect.entity?.displayComp?.alphaInt.unflag(this.scriptName)
    this.m_pEntity.visibleComp.visibleBool.unflag(this.scriptName)
  }

  private findEffect(): void {
    this.effect.hold(this.m_pCreator.getEntity(this.m_pExData?.startEffectKey))
    this.delay = STEALTH_DELAY_MS
  }
}

/** Shows one effect while the role stands, and another one with a sound while it moves. */
class status_1009 extends StatusScript<{ effect_list?: [standing: number, moving: number]; soundId?: number }> {
  private readonly standing = new HeldEffect()
  private readonly moving = new HeldEffect()
  private readonly sound = new OwnSound()
  private isMoving = false

  protected override start(): boolean {
    this.changeOver()
    this.checkVisible()
    return false
  }

  protected override step(): boolean {
    if (this.m_pEntity.roleMoveComp.isMove !== this.isMoving) this.changeOver()
    // Comes last, so that new effects are also hidden if the role is.
    this.checkVisible()
    return false
  }

  protected override release(): void {
    this.standing.remove()
    this.moving.remove()
    this.sound.stop()
  }

  private changeOver(): void {
    const source = this.m_pEntity
    const { effect_list, soundId } = this.m_pParam
    this.isMoving = source.roleMoveComp.isMove
    if (this.isMoving && soundId && canPlayMusic({ source })) this.sound.keep(soundId)
    else this.sound.stop()
    const held = this.isMoving ? this.moving : this.standing
    if (!isEndless(held) && !this.isWithoutRipples) held.create(effect_list?.[this.isMoving ? 1 : 0], { source })
  }

  /** The table of constants lists roles that don't stir up the water. */
  private get isWithoutRipples(): boolean {
    const { id } = this.m_pEntity.attributeComp.roleTypeData
    return listOf(CommConfig.inst.noWaterEffect).includes(id) && !!this.m_pExData?.rules.includes(StatusDefine.STATUS_TYPE_WADE)
  }

  private checkVisible(): void {
    const isSeen = this.m_pEntity.visibleComp.visible
    // Effects that end by themselves are played to their end.
    this.standing.show(isSeen && !(this.isMoving && isEndless(this.standing)))
    this.moving.show(isSeen && (this.isMoving || !isEndless(this.moving)))
  }
}

function isEndless({ entity: effect }: HeldEffect): boolean {
  return !!effect?.effectComp && effect.effectComp.typeData.loop < 1
}

registerScripts({ status_1007, status_1008, status_1009 })
