/** Effects and actions of a hero who uses an item. */
import type { EffectRecord } from '#battle/comps/EffectComp'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { ItemUsePush } from '#battle/define/pushes'
import { LastingScript } from '#battle/scripts/LastingScript'

interface Param {
  effect_id?: number
  action_id?: number
  /** Replaces `action_id` while the hero moves. */
  move_action_id?: number
}

abstract class ItemScript extends LastingScript<Param, (ItemUsePush & EffectRecord) | null> {
  /** Puts the effect into a group for this hero and item. The group is removed if the use is missing in a snapshot. */
  protected get effectKey(): string {
    return `${EcsDefine.item_use}${this.m_pEntity.key}${this.m_pExData?.itemUid}${EcsDefine.SUB_SPLITE}${this.m_pParam.effect_id}`
  }

  /** A repeated use replaces the effect. */
  protected showEffect(): void {
    const id = this.m_pParam.effect_id
    if (!id) return
    const key = this.effectKey
    this.m_pCreator.removeEntityByName(key)
    this.m_pCreator.createEffect(id, Object.assign(this.m_pExData ?? {}, { source: this.m_pEntity, key }))
  }
}

/** Plays an effect and an action. */
export class item_1001 extends ItemScript {
  override readonly isSelfContained = true

  protected override start(): boolean {
    this.showEffect()
    if (this.m_pParam.action_id) this.m_pEntity.roleActionComp?.setAction(this.m_pParam.action_id)
    return true
  }
}

/** Removes an effect of the item. */
export class item_1002 extends ItemScript {
  override readonly isSelfContained = true

  protected override start(): boolean {
    this.m_pCreator.removeEntityByGroup(this.effectKey)
    return true
  }
}

/** Shows an effect and an action until another script removes this one. */
export class item_2002 extends ItemScript {
  protected override start(): boolean {
    this.showEffect()
    return this.step()
  }

  protected override step(): boolean {
    const { roleActionComp: actions, roleMoveComp: moves } = this.m_pEntity
    const param = this.m_pParam
    if (!actions || !moves || !param.action_id || !param.move_action_id) return false
    const wanted = moves.isMove ? param.move_action_id : param.action_id
    if (actions.actionTypeData?.id !== wanted) actions.setAction(wanted)
    return false
  }

  protected override release(): void {
    const actions = this.m_pEntity.roleActionComp
    const current = actions?.actionTypeData?.id
    if (this.m_pParam.effect_id) this.m_pCreator.removeEntityByName(this.effectKey)
    if (current && (current === this.m_pParam.action_id || current === this.m_pParam.move_action_id)) actions.setAction(0)
  }
}

registerScripts({ item_1001, item_1002, item_2002 })
