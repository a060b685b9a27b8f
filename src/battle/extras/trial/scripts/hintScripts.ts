/** Scripts that show the player where to go and what to press. */
import type { Contact } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { Held } from '#battle/ecs/Held'
import { heroOf } from '#battle/extras/guide/actors'
import { itemsOf } from '#battle/extras/trial/bag'
import type { HandPlace } from '#battle/extras/trial/scripts/HandHint'
import { HandHint } from '#battle/extras/trial/scripts/HandHint'
import { TrialScript } from '#battle/extras/trial/scripts/TrialScript'
import { setTransparent } from '#battle/scripts/effect/EffectScript'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { Needle, skeletonOf } from '#battle/scripts/pointing'
import { passedTime } from '#common/BattleTime'

/** An arrow towards a role. While the player touches that role, a hand on the HUD is shown instead. */
class ATGuide_1011 extends TrialScript<{ effectId: number; guideUid: number; hand?: HandPlace }> {
  private readonly arrow = new HeldEffect()
  private readonly needle = new Needle()
  private readonly hand = new HandHint()
  private readonly target = new Held()
  private readonly toucher = new Held(CombatApi.controlEntity)

  protected override start(): boolean {
    this.arrow.create(this.m_pParam.effectId, { source: this.m_pEntity })
    this.target.hold(heroOf(this.m_pParam.guideUid))
    this.changeListeners('addCollideEventListener')
    return false
  }

  protected override step(): boolean {
    const goal = this.target.entity?.positionComp
    if (goal) this.needle.point(skeletonOf(this.arrow.entity), goal, this.m_pEntity.positionComp)
    return false
  }

  protected override release(): void {
    this.changeListeners('removeCollideEventListener')
    this.hand.dispose()
    this.needle.release()
    this.arrow.remove()
  }

  private changeListeners(change: 'addCollideEventListener' | 'removeCollideEventListener'): void {
    const collision = this.toucher.entity?.collisionComp
    collision?.[change](CombatDefine.TYPE_REMAIN, CombatDefine.EVENT_USER_USER_POINT, this.onContact, this)
    collision?.[change](CombatDefine.TYPE_LEAVE, CombatDefine.EVENT_USER_USER_POINT, this.onLeave, this)
  }

  private onContact(contacts: Contact[]): void {
    if (!this.hasTarget(contacts)) return
    setTransparent(this.arrow.entity, 'tempGuid', true)
    this.hand.show(this.m_pExData.mainUI, this.m_pParam.hand)
  }

  private onLeave(contacts: Contact[]): void {
    if (!this.hasTarget(contacts)) return
    setTransparent(this.arrow.entity, 'tempGuid', false)
    this.hand.hide()
  }

  private hasTarget(contacts: Contact[]): boolean {
    return contacts.some(({ hashCode }) => hashCode === this.target.entity?.hashCode)
  }
}

/** A hand over an item that is in the bag and not in use. */
class ATGuide_2023 extends TrialScript<HandPlace & { itemId: number }> {
  private readonly hand = new HandHint()

  protected override step(): boolean {
    const root = this.m_pExData.descUI?.parent
    if (!root) return false
    const [item] = itemsOf(this.player, this.m_pParam.itemId)
    if (!item) return true
    if (item.useEndTime > passedTime()) this.hand.hide()
    else this.hand.show(root, this.m_pParam)
    return false
  }

  protected override release(): void {
    this.hand.dispose()
  }
}

registerScripts({ ATGuide_1011, ATGuide_2023 })
