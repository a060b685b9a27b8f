/*
 * Applies a change of skin in a fixed order: first seat and camp, then the attached effects, then
 * the figure and its appearance action, and last the halo. The old skin stays on the hero's
 * attributes until the effects have been compared, because the comparison decides what is
 * replaced. The imitated player's id is also kept there, and it tells a later push that a disguise
 * has to be undone.
 */
import { ApertureComp } from '#battle/comps/ApertureComp'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { ChangeSkinPush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { notify } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** Heroes who change their look: by a transformation, by a disguise as another player, or back to their own skin. */
export class Looks extends Topic {
  $BATTLE_EFFECT_CHANGE_HERO_SKIN(body: ChangeSkinPush): void {
    const hero = this.hero(body.heroUid)
    const skin = hero && RoleSkinConfig.inst.getWorn(body.skinId, hero.attributeComp.roleTypeData)
    if (!skin) return
    // A skin without a role of its own gives null, and the halo then stays as it is.
    const role = skin.roleID ? skin.roleTypeData : null
    hero.soundComp.clearMoveAudio()
    const camp = this.takeSeat(hero, body.tragetUserId)
    // Sent for a plain transformation as well, with camp 0.
    notify(CombatDefine.BATTLE_USER_CHANGED_CAMP, { userID: hero.ownerBattleUserId, camp })
    this.changeEffects(hero, skin, body)
    this.creator.changeFigure(hero, skin)
    this.creator.changePlayerLayer()
    playAppearance(hero)
    hero.positionComp.renderPosImmediately = true
    hero.positionComp.needFoot = skin.needFoot === 1
    if (!role) return
    // The halo follows the new role. An existing one is kept, so it isn't added twice.
    if (role.showHalo !== 1) hero.removeComponent(ApertureComp)
    else if (!hero.apertureComp) hero.addComponent(this.creator.getComp(ApertureComp))
  }

  /** Gives a disguised hero the seat and camp of the imitated player, and restores them afterwards. Returns the camp, or 0 if nothing changes. */
  private takeSeat({ attributeComp: attributes, ownerBattleUserId }: RoleEntity, imitated: Id | undefined): number {
    // Neither a new disguise nor one to undo: this is a plain transformation, and seat and camp
    // stay.
    if (!imitated && !attributes.tragetUserId) return 0
    attributes.tragetUserId = String(imitated || '')
    // Without an imitated player this reads the hero's own record, which brings his own seat back.
    const seat = this.model.getRoleInfo(imitated || ownerBattleUserId)
    if (!seat) return 0
    attributes.index = seat.index
    // 0 means no borrowed camp. Imitating a player of camp 2 stores 2 and returns 2. Going back to
    // an own camp of 1 stores 0 but returns 1.
    attributes.changedCamp = imitated ? seat.camp : 0
    return seat.camp
  }

  /** Replaces the shadow, the glow and the permanent effect, if the skins have different ones. */
  private changeEffects(hero: RoleEntity, skin: RoleSkinTypeData, body: ChangeSkinPush): void {
    const attributes = hero.attributeComp
    // Read before the new skin is stored below, since the comparisons need the old skin and the
    // removals need the old keys.
    const { roleSkinTypeData: old, shadowKey: oldShadow, glowKey: key } = attributes
    this.creator.createEffect(old.disAppearEffectId, { ...body, source: hero })
    attributes.roleSkinTypeData = skin
    this.creator.createEffect(skin.appearEffectId, { ...body, source: hero })
    if (old.shadowEffectId !== skin.shadowEffectId) {
      this.creator.removeEntityByName(oldShadow)
      this.creator.createShadow(hero, skin)
    }
    if (old.glowEffectId !== skin.glowEffectId) {
      this.creator.removeEntityByName(key)
      // The new glow takes over the key of the old one, so `glowKey` stays valid without being
      // written.
      this.creator.createEffect(skin.glowEffectId, { source: hero, key })
    }
    if (old.normalEffectId !== skin.normalEffectId) {
      // Must precede the assignment, which replaces the key of the old effect.
      attributes.removeNormalEffect()
      attributes.normalEffectKey = this.effectOn(hero, skin.normalEffectId)?.key ?? ''
    }
  }
}

function playAppearance({ roleActionComp: actions }: RoleEntity): void {
  // An action that may be broken off is reset first, so that it doesn't hold up the appearance.
  if (actions.actionTypeData?.break === 1) actions.setAction(0)
  // The human data is preferred, and the ghost data is used if there is none. Without an
  // appearance action nothing more is set.
  const appearAni = (actions.humanTypeData ?? actions.ghostTypeData)?.appearAni
  if (appearAni) actions.setAction(appearAni)
}
