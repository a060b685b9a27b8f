/** The pointers of tutorials and trials. Their record is the step that has created them. */

import type { Contact } from '#battle/comps/Contacts'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { cofferOfColor } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity, EffectEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { EffectScript, setTransparent } from '#battle/scripts/effect/EffectScript'
import { OwnSound } from '#battle/scripts/OwnSound'
import { pointEffect } from '#battle/scripts/pointing'
import { Config } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { SoundMgr } from '#services/sound/SoundMgr'

interface TargetStep {
  /** A name of `TARGETS`, or the key of an entity. */
  force?: string
  /**
   * For boxes and items this is compared with the entity's own `guideUid`. For `player` and
   * `distance` it is used to look up a role, whose hero is the target.
   */
  guideUid?: number
  /**
   * Read for `CofferBox` only, where it replaces `guideUid`. Missing or -1 means the first coffer
   * that has a guide uid.
   */
  color?: number
  /** An effect that is shown on the target. */
  arrow?: number
  /** Squared. */
  distanceNum?: number
}

/**
 * One way to find a target by the name in `force`. A kind without `contact` gets no collision
 * listeners; `distance` is such a kind and is checked in `step` instead.
 */
interface TargetKind {
  find(step: TargetStep): CoreEntity | undefined
  /** The contact event between the player's hero and the target that hides the pointer. */
  contact?: number
}

function heroOfGuideUid(guideUid: number | undefined): CoreEntity | undefined {
  // Undefined at any stage is passed on as no hero, which lets `effect_2001` fall back to `force`.
  return guideUid === undefined ? undefined : CombatApi.creator.getEntity(CombatApi.battleProxy.getRoleInfoByGuideUid(guideUid)?.heroUid)
}

/** Without a uid, returns the first entity of that type that has one. */
function getGuideEntity(type: EntityType, guideUid = -1): CoreEntity | undefined {
  // A `guideUid` of 0 on an entity counts as having none, so the search without a uid skips it.
  return CombatApi.creator.getEntitysByType(type).find((entity) => (guideUid === -1 ? entity.guideUid !== 0 : entity.guideUid === guideUid))
}

const TARGETS: Readonly<Record<string, TargetKind | undefined>> = {
  itemBox: { find: ({ guideUid }) => getGuideEntity(EntityType.ItemBox, guideUid), contact: CombatDefine.EVENT_USER_BOX_POINT },
  keyBox: { find: ({ guideUid }) => getGuideEntity(EntityType.KeyBox, guideUid), contact: CombatDefine.EVENT_USER_BOX_POINT },
  item: { find: ({ guideUid }) => getGuideEntity(EntityType.Item, guideUid), contact: CombatDefine.EVENT_USER_ITEM_POINT },
  CofferBox: {
    find: ({ color = -1 }) => (color === -1 ? getGuideEntity(EntityType.CofferBox) : cofferOfColor(color)),
    contact: CombatDefine.EVENT_USER_BOX_POINT,
  },
  player: { find: ({ guideUid }) => heroOfGuideUid(guideUid), contact: CombatDefine.EVENT_USER_USER_POINT },
  distance: { find: ({ guideUid }) => heroOfGuideUid(guideUid) },
}

/** Points at a target. Hidden while the player is there. */
class effect_1005 extends EffectScript<unknown, TargetStep> {
  private readonly target = new Held()
  private readonly arrow = new Held<EffectEntity>()
  /**
   * The hero who was controlled at the start. He is kept so that `release` removes the listeners
   * from the entity that got them, even if the player controls another one by then.
   */
  private readonly hero = new Held()
  private contact: number | undefined

  protected override start(): boolean {
    const step = this.m_pExData
    const kind = TARGETS[step.force ?? '']
    // A `force` that is not a name in `TARGETS` is taken as an entity key.
    const source = this.target.hold(kind ? kind.find(step) : this.m_pCreator.getEntity(step.force))
    if (source) this.arrow.hold(this.m_pCreator.createEffect(step.arrow, { source }))
    this.contact = kind?.contact
    this.hero.hold(CombatApi.controlEntity)
    // Must come after `contact` and `hero` are set, since `changeListeners` reads both and does
    // nothing if either is missing.
    this.changeListeners('addCollideEventListener')
    return false
  }

  protected override step(): boolean {
    const goal = this.target.entity?.positionComp
    const { force, distanceNum = 0 } = this.m_pExData
    if (!goal) return false
    // Both sides are squared: a `distanceNum` of 10000 hides the pointer within 100 units. The
    // default of 0 never hides it, because the comparison is strict. This runs in each step, so
    // the pointer returns when the player moves away.
    if (force === 'distance') this.hide(CombatMath.getDistance(this.m_pEntity.positionComp, goal) < distanceNum)
    pointEffect(this.m_pEntity, goal)
    return false
  }

  protected override release(): void {
    this.changeListeners('removeCollideEventListener')
  }

  private changeListeners(change: 'addCollideEventListener' | 'removeCollideEventListener'): void {
    const collision = this.hero.entity?.collisionComp
    if (!collision || this.contact === undefined) return
    // Adding and removing share this code so that both pass the same event, handler and context.
    collision[change](CombatDefine.TYPE_REMAIN, this.contact, this.OnPointCollide, this)
    collision[change](CombatDefine.TYPE_LEAVE, this.contact, this.OnPointLeave, this)
  }

  private OnPointCollide(contacts: Contact[]): void {
    // One event can carry several contacts, so other boxes or items that the hero touches must not
    // hide the pointer. `this` is passed along because `isTarget` is handed over unbound.
    if (contacts.some(this.isTarget, this)) this.hide(true)
  }

  private OnPointLeave(contacts: Contact[]): void {
    if (contacts.some(this.isTarget, this)) this.hide(false)
  }

  private isTarget({ hashCode }: Contact): boolean {
    return hashCode === this.target.entity?.hashCode
  }

  private hide(isHidden: boolean): void {
    // Pointer and arrow use the same key in both directions, so a later call with false undoes
    // exactly this hiding. The arrow is absent if no target was found.
    setTransparent(this.m_pEntity, 'tempGuid', isHidden)
    setTransparent(this.arrow.entity, 'tempGuid', isHidden)
  }
}

interface ArrivalStep {
  /** The target's key, unless `guideId` names a role of the tutorial. */
  force?: string
  guideId?: number
  /** Squared. */
  distance?: number
  /**
   * Started on arrival and stopped on leaving or release.
   */
  soundId?: number
  /**
   * Stopped in each step while the player is at the target, so a sound that starts late is
   * silenced too.
   */
  removeSoundId?: number
  ui?: GuideOverlay
  hand_ui?: GuideOverlay
  /** The hint for keyboards. */
  attack_ui?: GuideOverlay
  skill?: { guideId: number; skillId: number }
  /**
   * Removed on arrival and not brought back on leaving.
   */
  removeName?: string
}

/** Values of `GhostGuideKeyBoradFlag`. Any other value means that the player knows the keys. */
const KEY_HINT_DUE = 0
const KEY_HINT_SHOWN = 1

/** Leads the player to a target. Hints are shown while he is there. */
class effect_2001 extends EffectScript<unknown, ArrivalStep> {
  private readonly target = new Held()
  private readonly sound = new OwnSound()
  private hasArrived = false

  protected override start(): boolean {
    // A role found by `guideId` takes precedence over the key in `force`.
    return !this.target.hold(heroOfGuideUid(this.m_pExData.guideId) ?? this.m_pCreator.getEntity(this.m_pExData.force))
  }

  protected override step(): boolean {
    const goal = this.target.entity?.positionComp
    if (!goal) return false
    const { distance = 0, removeSoundId } = this.m_pExData
    // Squared on both sides, so 2500 means within 50 units. The default of 0 demands the exact
    // position.
    const isThere = CombatMath.getDistance(this.m_pEntity.positionComp, goal) <= distance
    if (!isThere) pointEffect(this.m_pEntity, goal)
    else if (removeSoundId) SoundMgr.instance.getEffectItemById(removeSoundId)?.stopAllEffect()
    // Only a change goes on from here, so `arrive` and `leave` alternate, starting with `arrive`.
    // Without this check the notifications would be sent in each step.
    if (isThere === this.hasArrived) return false
    this.hasArrived = isThere
    setTransparent(this.m_pEntity, CombatDefine.ALPHA_TYPE_GUIDE, isThere)
    if (isThere) this.arrive(this.m_pExData)
    else this.leave(this.m_pExData)
    return false
  }

  protected override release(): void {
    this.sound.stop()
  }

  private arrive(step: ArrivalStep): void {
    // A second arrival does not start the sound again once it has played.
    if (step.soundId && !this.sound.hasPlayed) this.sound.keep(step.soundId)
    sendHints(MainNotes.GUIDE_CREATE_GUI, step, KEY_HINT_DUE, KEY_HINT_SHOWN)
    if (step.skill) CombatApi.creator.guideMgr?.resetSkillCd(step.skill)
    if (step.removeName) CombatApi.facade.sendNotification(MainNotes.GUIDE_REMOVE_GUI, { name: step.removeName })
  }

  private leave(step: ArrivalStep): void {
    this.sound.stop()
    sendHints(MainNotes.GUIDE_REMOVE_GUI, step, KEY_HINT_SHOWN, KEY_HINT_DUE)
  }
}

function sendHints(note: string, { ui, hand_ui, attack_ui }: ArrivalStep, keyHintBefore: number, keyHintAfter: number): void {
  for (const hint of [ui, hand_ui]) if (hint) CombatApi.facade.sendNotification(note, hint)
  // The flag is global, so pointers share one key hint. Arriving sends it only at 0 and sets 1;
  // leaving removes it only at 1 and sets 0, so it is due again next time. With any other value
  // neither happens. On phones the flag is left alone.
  if (!attack_ui || Config.isPhone || GlobalValue.GhostGuideKeyBoradFlag !== keyHintBefore) return
  GlobalValue.GhostGuideKeyBoradFlag = keyHintAfter
  CombatApi.facade.sendNotification(note, attack_ui)
}

registerScripts({ effect_1005, effect_2001 })
