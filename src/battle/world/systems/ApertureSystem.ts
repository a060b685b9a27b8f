import type { ApertureComp } from '#battle/comps/ApertureComp'
import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { checkIsMyControlHero, hasRule } from '#battle/context/player'
import { FallKnowFive } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { createEffectIfKnown } from '#battle/world/create/effects'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { EffectConfig } from '#tables/readers/EffectConfig'

/** Within this distance the ghost recognises an exposed element by the halo's colour. */
const RECOGNITION_SQUARED = 200 ** 2
/** A human whose element is known is shown to the ghost each time he has been out of sight for this time. */
const EXPOSURE_INTERVAL_MS = 30_000

/** Values of `helpMcVisibleType`: who sees the mark of a downed role. */
const MARKED_FOR_ALL = 0
const MARKED_FOR_OWN_SIDE = 1

/** Shows halos under the roles. They have the colour of the role's element if the viewer knows it. */
export class ApertureSystem extends NodeSystem<RoleNode> {
  protected readonly nodeClass = RoleNode

  protected updateNode({ entity: role }: RoleNode, elapsedMs: number): void {
    const { apertureComp: halo, attributeComp: attributes } = role
    const viewer = CombatApi.viewEntity
    if (!halo || !viewer) return
    const isOpponent = viewer.roleType === RoleType.GHOST && viewer.camp !== role.camp && attributes.FiveElements > 0
    const isKnownToGhost = isOpponent && ghostKnows(viewer, role, halo)
    const isKnown = isKnownToGhost || isElementKnown(viewer, role)
    const id = attributes.hurtInfloor && attributes.maxHp > 0 ? markOfDowned(viewer, role) : haloOf(viewer, role, isKnown)
    if (id !== halo.effectId) {
      halo.effectId = id
      this.engine.removeEntityByGroup(halo.haloKey)
      createEffectIfKnown(id, { source: role, key: halo.haloKey })
    }
    if (isKnownToGhost && !attributes.onwerHeroUid) expose(role, halo, elapsedMs)
  }
}

function haloOf(viewer: CoreEntity, role: RoleEntity, isKnown: boolean): number {
  if (CombatApi.battleProxy.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND || role === viewer) {
    return CombatDefine.EFFECT_HALO + (isKnown ? role.attributeComp.FiveElements : 0)
  }
  return ifExists(viewer.camp === role.camp ? CombatDefine.EFFECT_FRIEND_HALO : CombatDefine.EFFECT_ENEMY_HALO, CombatDefine.EFFECT_HALO)
}

/** `otherwise` is used if the table of effects has no row `id`. */
function ifExists(id: number, otherwise: number): number {
  return EffectConfig.inst.getTypeData(id, false) ? id : otherwise
}

/** Returns 0 if the viewer doesn't see who is down in this kind of battle. The ghost also sees whom he may eliminate now. */
function markOfDowned(viewer: CoreEntity, role: RoleEntity): number {
  const rule = CombatApi.battleProxy.instanceTypeData?.helpMcVisibleType ?? MARKED_FOR_ALL
  if (rule !== MARKED_FOR_ALL && (rule !== MARKED_FOR_OWN_SIDE || viewer.camp !== role.camp)) return 0
  const element = role.attributeComp.FiveElements
  if (viewer.roleType !== RoleType.GHOST || viewer.camp === role.camp || !element) return CombatDefine.EFFECT_DOWNED_MARK
  const isDue = element === CombatApi.battleProxy.getCurKillFiveElem() && !hasRule(viewer, StatusDefine.STATUS_TYPE_NO_USE_KILL)
  return ifExists(isDue ? CombatDefine.EFFECT_DUE_MARK : CombatDefine.EFFECT_WAITING_MARK, CombatDefine.EFFECT_DOWNED_MARK)
}

/**
 * Whether the viewer knows the role's element: because the role was down before, or because the viewer has worked it out. At first, players don't even
 * know their own. The portraits follow the same rule.
 */
function isElementKnown(viewer: CoreEntity, { attributeComp, ownerBattleUserId }: RoleEntity): boolean {
  return attributeComp.beRescueCount > 0 || CombatApi.battleProxy.getRoleInfo(viewer.ownerBattleUserId)?.getFiveElemId(ownerBattleUserId) === true
}

function ghostKnows(ghost: CoreEntity, human: RoleEntity, halo: ApertureComp): boolean {
  const userId = human.ownerBattleUserId
  if (halo.isReported || CombatApi.battleProxy.getRoleInfo(ghost.ownerBattleUserId)?.getServerKnowFiveElemId(userId)) return true
  const isExposed = human.attributeComp.preFallDownKnowFive !== FallKnowFive.none
  if (!isExposed || !human.viewVisibleComp.isInView || CombatMath.getDistance(ghost.positionComp, human.positionComp) > RECOGNITION_SQUARED) return false
  halo.isReported = true
  if (checkIsMyControlHero(ghost.key)) CombatApi.link.requests.knowFiveElem(userId)
  return true
}

function expose(human: RoleEntity, halo: ApertureComp, elapsedMs: number): void {
  halo.unseenTime = human.visibleComp.visible ? 0 : halo.unseenTime + elapsedMs
  if (halo.unseenTime < EXPOSURE_INTERVAL_MS) return
  const id = CombatDefine.FIVE_COLOR_EFFECT_ID_TIME[human.attributeComp.FiveElements]
  halo.unseenTime = 0
  halo.exposureKey = `${EcsDefine.baoluColour}${human.ownerBattleUserId}${id}`
  createEffectIfKnown(id, { source: human, key: halo.exposureKey })
}
