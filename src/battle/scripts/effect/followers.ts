/** Effects that depend on the role that they come from or follow. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { SoundPlace } from '#battle/context/sounds'
import { canPlayMusic } from '#battle/context/sounds'
import { MustVisible } from '#battle/define/BattleEnums'
import { EffectScript, setTransparent } from '#battle/scripts/effect/EffectScript'
import { OwnSound, replay } from '#battle/scripts/OwnSound'

/** Only shown for a summoned role, and not in grass. */
class effect_1010 extends EffectScript {
  private isUnwanted = false

  protected override start(): boolean {
    const { sceneX, sceneY } = this.m_pEntity.positionComp
    const isUnsummoned = this.source?.attributeComp?.onwerHeroUid === ''
    const isInGrass = !isUnsummoned && CombatApi.sceneProxy.isInGrass(sceneX, sceneY) !== 0
    setTransparent(this.m_pEntity, this.scriptName, isInGrass)
    this.isUnwanted = isUnsummoned || isInGrass
    return false
  }

  protected override step(): boolean {
    return this.isUnwanted && this.endWithEntity()
  }
}

/** The effect is removed together with a status of the followed role. */
class effect_1015 extends EffectScript<{ statusId: number }> {
  protected override step(): boolean {
    const statuses = this.followed?.statusComp
    return !statuses || (!statuses.hasStatus(this.m_pParam.statusId) && this.endWithEntity())
  }
}

/** While the followed role has the status, the effect is hidden and silent for his own camp (`camp` 1) or for the others (0). */
class effect_1016 extends EffectScript<{ statusId: number; camp: number }> {
  protected override step(): boolean {
    const { followed } = this
    const viewer = CombatApi.viewEntity
    if (!followed?.statusComp) return true
    const { visibleComp, effectComp } = this.m_pEntity
    const sound = effectComp?.startAudioItem
    const isHidden = followed.statusComp.hasStatus(this.m_pParam.statusId) && !!viewer && Number(viewer.camp === followed.camp) === this.m_pParam.camp
    visibleComp.visibleBool.setFlagValue(this.scriptName, !isHidden)
    if (!sound || sound.getStopFlag() === isHidden) return !isHidden
    if (isHidden) sound.stopAllEffect()
    else replay(sound)
    return !isHidden
  }

  protected override release(): void {
    this.m_pEntity.visibleComp.visibleBool.unflag(this.scriptName)
  }
}

/** A trail, with a sound, while the role moves. It replaces the role's footprints. `speed`: the change of alpha in each slice. */
class effect_1017 extends EffectScript<{ speed: number; soundId?: number }> {
  private readonly sound = new OwnSound()
  private readonly soundPlace: SoundPlace = {}
  private tookFootprints = false

  protected override start(): boolean {
    const role = this.followed
    if (!role?.isRole()) return true
    this.soundPlace.source = role
    this.tookFootprints = role.positionComp.needFoot
    role.positionComp.needFoot = false
    return false
  }

  protected override step(): boolean {
    const role = this.followed
    const { displayComp: display, visibleComp } = this.m_pEntity
    const { speed, soundId } = this.m_pParam
    if (!role?.isRole() || visibleComp.mustVisible === MustVisible.Hidden) return false
    const { isMove } = role.roleMoveComp
    if (isMove && soundId && canPlayMusic(this.soundPlace)) this.sound.keep(soundId)
    else this.sound.stop()
    display.alphaInt.setFlagValue(this.scriptName, isMove ? Math.min(display.alpha + speed, role.displayComp.alpha) : Math.max(display.alpha - speed, 0))
    return false
  }

  /** If the role has two trails, only the first has switched the footprints off, so only that one switches them on again. */
  protected override release(): void {
    const place = this.followed?.positionComp
    this.sound.stop()
    if (place && this.tookFootprints) place.needFoot = true
  }
}

/** Hidden while its source is down. */
class effect_1021 extends EffectScript {
  protected override step(): boolean {
    const attributes = this.source?.attributeComp
    if (attributes && attributes.hp <= 0) this.m_pEntity.visibleComp.mustVisible = MustVisible.Hidden
    return false
  }
}

const MIN_ALPHA = 0.01
/** Change of alpha in each slice. */
const ECHO_FADE = 0.02

/** An echo: shows the place to which a skill would move its role back. It fades near the role, and while the skill cools down. */
class effect_2002 extends EffectScript<{ skillId: number; distance: number }> {
  private alpha = 1

  protected override start(): boolean {
    this.alpha = this.m_pEntity.displayComp.alpha
    return false
  }

  protected override step(): boolean {
    const role = this.followed
    const { followComp, positionComp, displayComp } = this.m_pEntity
    if (!role?.isRole() || !followComp) return false
    if (role.attributeComp.isDie) return this.endWithEntity()
    const skill = role.skillComp.getSkillInfo(this.m_pParam.skillId)
    if (skill) {
      followComp.flowDelayTime = skill.backTime
      role.positionComp.trailMs = Math.max(role.positionComp.trailMs, skill.backTime)
      displayComp.alphaInt.setFlagValue('effect_2002_cd', skill.isCd ? MIN_ALPHA : 1)
      role.positionComp.needMoveData = !skill.isCd
      if (skill.isCd) role.positionComp.removeMoveData()
    }
    const isNear = CombatMath.getDistance(role.positionComp, positionComp) <= this.m_pParam.distance
    this.alpha = isNear ? Math.max(this.alpha - ECHO_FADE, MIN_ALPHA) : Math.min(this.alpha + ECHO_FADE, 1)
    displayComp.alphaInt.setFlagValue(this.scriptName, this.alpha)
    return false
  }
}

registerScripts({ effect_1010, effect_1015, effect_1016, effect_1017, effect_1021, effect_2002 })
